System.Console.WriteLine("Vantorix");
