// Passes the arguments to the test runner and returns its result as exit code.
return await TestProgram.Run(args);
