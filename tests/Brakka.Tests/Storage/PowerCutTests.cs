using PowerCut;

namespace Tests.Storage;

/// <summary>A look at every trial of the program PowerCut, which does the same a hundred times.</summary>
public class PowerCutTests : RuntimeTest
{
    [Fact]
    public Task What_was_played_and_saved_is_whole_after_a_power_cut() =>
        Task.WhenAll(Trial.Names.Select(name => Task.Run(() => Power.Cut(Trial.Named(name)!, cuts: 2, NewFolder(), static _ => { }))));
}
