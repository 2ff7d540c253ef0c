using Brakka.Economy;
using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Economy;

namespace Tests.Commerce;

/// <summary>A player, and a store that is empty at first. It is paid at once, unless the test tells it something else.</summary>
public abstract class StoreTest : RuntimeTest
{
    protected StoreTest()
    {
        if (Directory.Exists(App.ServicesFolder)) Directory.Delete(App.ServicesFolder, recursive: true);
        Start();
    }

    protected static BrakkaPlayerProfile Profile => BrakkaPlayerProfile.Instance!;
    protected static int Dollars => Profile.GetCurrencyAmount(CurrencyType.Soft);
    protected static BillingManager Billing => BillingManager.Instance;

    protected static void Start()
    {
        Device.Connection = InternetConnection.Local;
        HalcyraCore.KickStart();
        Settle();
    }

    protected void StartAgain()
    {
        BeginAnotherRun();
        Start();
    }

    /// <summary>Until all that was asked for is done and lies on the disk.</summary>
    protected static void Settle()
    {
        for (int i = 0; i < 3; i++)
        {
            Pass(0.1);
            Files.FinishWriting();
        }
    }

    protected static void Say(string line) => Halcyra.Core.Console.Submit(line);

    protected static IEnumerable<T> Items<T>() where T : Item =>
        BrakkaInventory.Instance!.Containers.SelectMany(container => container.Stacks).Select(stack => stack.Item).OfType<T>();
}
