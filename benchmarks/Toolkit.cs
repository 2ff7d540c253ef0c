using Halcyra.Economy;

namespace Benchmarks;

/// <summary>What runs in every frame, a thousand times over.</summary>
static class Toolkit
{
    sealed class Idle : State<object, Idle>;

    public static void Run()
    {
        var pool = new SceneObjectPool(new(20, true), null, new SceneObject("Spark"));
        Repeat("1000 pooled objects out and back", 0.5, () => pool.GetNext().Dispose());

        var list = new ConservativeLinkedList<object>(useNodeHashing: true);
        object[] items = [new(), new(), new()];
        Repeat("1000 lists of three filled, walked and emptied", 0.5, () =>
        {
            foreach (object item in items) list.Add(item);
            foreach (object item in list) GC.KeepAlive(item);
            list.Clear();
        });

        Idle[] states = [new(), new()];
        var machine = new StateMachine<object, Idle>(items, states[0]);
        int step = 0;
        Repeat("1000 changes of a state", 0.1, () =>
        {
            machine.ChangeState(states[++step & 1]);
            machine.Update();
        });

        var subscribers = new Subscription<object>();
        foreach (object item in items) subscribers.Add(item);
        Repeat("1000 broadcasts to three", 0.2, () => subscribers.SafeBroadcast(GC.KeepAlive));

        var lerper = new FloatLerper(new());
        Repeat("1000 steps of a smoothed value", 0.1, () => lerper.Update(lerper.Value + 1));

        var bag = new ItemContainer(50);
        var nut = new Item { NumId = 1, StackSettings = { IsStackable = true } };
        bag.AddItem(nut, 1);
        Repeat("1000 units into a bag, counted and out again", 0.5, () =>
        {
            bag.AddItem(nut, 10);
            GC.KeepAlive(bag.GetItemStacks(nut)[0]);
            bag.RemoveItem(nut, bag.GetItemAmount(nut) - 1);
        });
    }

    static void Repeat(string name, double goal, Action work) =>
        Measure.Milliseconds(name, goal, () => { for (int i = 0; i < 1000; i++) work(); });
}
