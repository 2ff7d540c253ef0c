using Xunit.Sdk;
using Xunit.v3;

[assembly: Parallelization(Mode = ParallelMode.None)]

namespace Tests;

/// <summary>Gives every test a runtime as new. Its state is static, so tests of one process run one by one.</summary>
public abstract class RuntimeTest
{
    static readonly StaticState atStart = Begin();

    protected RuntimeTest() => atStart.Restore();

    static StaticState Begin()
    {
        return new(typeof(FrameLoop).Assembly);
    }
}
