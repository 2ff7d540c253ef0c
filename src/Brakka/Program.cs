System.Console.WriteLine("Brakka");
