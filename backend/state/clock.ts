/** Bookings, rotas and the dates of cases are the United Kingdom's, whatever this machine is set to. */
process.env.TZ = "Europe/London";
