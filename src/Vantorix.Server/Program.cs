/*
 * Passes the command line to the launcher and exits with its result code.
 */
using Vantorix.Server;

return await Launcher.Run(args);
