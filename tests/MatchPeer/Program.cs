using Brakka.Rules;
using MatchPeer;
using Runtime.Devices;
using Runtime.Networking;
using Tests;

// The game without a picture, in a process of its own. What is written to it runs in its console, and it answers with
// what the console shows. Its player drives in circles.
Log.Output = ConsolePeer.TellExceptions;
App.Start([.. args, "-batchmode", "-no-tutorials", "-no-ads"], App.FindResources(), typeof(HalcyraCore).Assembly, typeof(BrakkaGameMode).Assembly, typeof(Commands).Assembly);
Matches.SearchesLan = false;
HalcyraCore.KickStart();
Halcyra.Core.Console.Submit("mtz_offer_enabled 0"); // They come by chance, between the menus that a test presses through.
Scenes.Load("MainMenu");
Input.Keyboard.Press(Key.W);
Input.Keyboard.Press(Key.D);
return ConsolePeer.Run("Match peer");
