namespace Benchmarks;

/// <summary>Cars have parts, and can be dented, only where somebody sees them.</summary>
static class Audience
{
    public static bool IsThere { set => typeof(App).GetProperty(nameof(App.IsHeadless))!.SetValue(null, !value); }
}
