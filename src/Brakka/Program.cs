Console.WriteLine("Brakka");
