// Prints the single word "bench" to the console and then ends.
System.Console.WriteLine("bench");
