/*
 * Drives a MethodInvoker that sits on the same object as the Horn it calls, once by a line of text
 * and once by prepared definitions. Horn writes each call into Heard, so a test sees from that
 * string which method ran and with which arguments. Refused calls are looked for in Complaints.
 */
namespace Tests.Toolkit;

public class MethodInvokerTests : RuntimeTest
{
    sealed class Horn : Component
    {
        [RunTimeOnly] public string Heard = "";

        [Invocable] internal void Honk() => Heard += "honk ";
        [Invocable] internal void Honk(int times, bool loud) => Heard += $"honk {times} {loud} ";
        [Invocable] internal void Hail(SceneObject other) => Heard += other.Name + " ";
        /// <summary>
        /// Public but without the Invocable mark, so it must be reported as not found, while the
        /// marked methods are reached although they are internal.
        /// </summary>
        public void Explode() => Heard += "boom ";
    }

    readonly Horn horn;
    readonly MethodInvoker invoker;

    public MethodInvokerTests()
    {
        horn = SceneObject.Create("ship").Add<Horn>();
        invoker = horn.Object.Add<MethodInvoker>();
    }

    [Theory]
    [InlineData("Horn.Honk", "honk ", "")]
    [InlineData("Horn.Honk 3 true", "honk 3 True ", "")]
    [InlineData("Horn.Honk x true", "", "could not convert parameter #1 with value \"x\" to type Int32.")]
    [InlineData("Horn.Honk 3", "", "failed to find method \"Honk\" with 1 parameter(s) in the Horn component.")]
    [InlineData("Horn.Explode", "", "failed to find method \"Explode\" with 0 parameter(s) in the Horn component.")]
    [InlineData("Bell.Ring", "", "failed to find component of type Bell.")]
    [InlineData("a.b.c", "", "invalid method name \"a.b.c\"")]
    public void Calls_what_is_marked_for_it(string text, string heard, string error)
    {
        invoker.Invoke(text);
        Assert.Equal(heard, horn.Heard);
        // An empty error stands for no complaint; otherwise exactly one is expected, quoting the
        // text as it was given.
        Assert.Equal(error == "" ? [] : [$"Failed to invoke \"{text}\": {error}"], Complaints);
    }

    [Fact]
    public void A_definition_waits_on_its_own_clock()
    {
        // Scaled time stands still, so the delay can run out on the unscaled clock alone: 0.4 s is
        // short of 0.5 s, 0.6 s is past it.
        Clock.TimeScale = 0;
        invoker.InvocationDefinitions =
        [
            new() { Id = "later", Target = horn, MethodName = "Honk", Delay = { Duration = 0.5f, TimeSpace = TimeSpace.Unscaled } },
            new() { Id = "now", Target = horn, MethodName = "Hail", Parameters = [new() { Value = { Object = horn.Object } }] },
        ];
        invoker.InvokeDefinition("later");
        invoker.InvokeDefinition("now");
        Pass(0.4);
        Assert.Equal("ship ", horn.Heard);
        Pass(0.2);
        Assert.Equal("ship honk ", horn.Heard);
    }
}
