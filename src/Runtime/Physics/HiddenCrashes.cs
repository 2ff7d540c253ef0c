using System.Reflection;
using System.Runtime.CompilerServices;
using Jitter2;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using SolverBody = Jitter2.Dynamics.RigidBody;

namespace Runtime.Physics;

/// <summary>
/// Code is compiled when it first runs and is slow until it has run often: the first crash of a match would stutter.
/// So things crash in a world that nobody sees, on a thread of their own, soon after the program has started.
/// </summary>
static class HiddenCrashes
{
    const int Count = 40, StepsEach = 40, Things = 6;
    const BindingFlags Every = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <param name="assemblies">Those of the game: what a crash looks like and costs is their code.</param>
    public static void Begin(IEnumerable<Assembly> assemblies) =>
        new Thread(() => TryRun(assemblies)) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "Hidden crashes" }.Start();

    /// <summary>The game can do without: then its first crash stutters.</summary>
    static void TryRun(IEnumerable<Assembly> assemblies)
    {
        try { Run(assemblies); }
        catch (Exception exception) { Log.Warning($"No code could be compiled ahead: {exception}"); }
    }

    static void Run(IEnumerable<Assembly> assemblies)
    {
        Thread.Sleep(1000); // The start itself goes first.
        foreach (var assembly in assemblies.Append(typeof(World).Assembly)) Compile([.. assembly.GetTypes(), .. GenericsIn(assembly)]);
        Compile([typeof(List<ContactPoint>), typeof(Dictionary<(int, int), ContactPair>)]);
        using var world = new World { SolveMode = SolveMode.Deterministic };
        AddGround(world);
        for (int crash = 0; crash < Count; crash++)
        {
            var thrown = Enumerable.Range(0, Things).Select(i => Throw(world, i * MathF.Tau / Things, crash)).ToArray();
            for (int step = 0; step < StepsEach; step++)
            {
                world.Step(Clock.PhysicsStep, multiThread: false);
                foreach (var body in thrown) world.DynamicTree.RayCast(body.Position + 5 * JVector.UnitY, -JVector.UnitY, null, null, out _, out _, out _);
            }
            foreach (var body in thrown) world.Remove(body);
        }
    }

    /// <summary>What no crash in the hidden world reaches.</summary>
    static void Compile(IEnumerable<Type> types)
    {
        foreach (var type in types.Where(type => !type.IsGenericTypeDefinition && !type.IsAssignableTo(typeof(Delegate))))
            foreach (var method in type.GetMembers(Every).OfType<MethodBase>().Select(ForClasses))
            {
                if (method.IsAbstract || method.ContainsGenericParameters || method.Attributes.HasFlag(MethodAttributes.PinvokeImpl)) continue;
                method.MethodHandle.GetFunctionPointer(); // Without an address, many virtual methods count as prepared and aren't.
                var arguments = type.GenericTypeArguments.Concat(method.IsGenericMethod ? method.GetGenericArguments() : []);
                RuntimeHelpers.PrepareMethod(method.MethodHandle, [.. arguments.Select(argument => argument.TypeHandle)]);
            }
    }

    /// <summary>All classes share the code of a generic method.</summary>
    static MethodBase ForClasses(MethodBase method)
    {
        if (method is not MethodInfo { IsGenericMethodDefinition: true } generic) return method;
        var parameters = generic.GetGenericArguments();
        return parameters.All(TakesAnyClass) ? generic.MakeGenericMethod([.. parameters.Select(_ => typeof(object))]) : method;
    }

    static bool TakesAnyClass(Type parameter) =>
        parameter.GetGenericParameterConstraints().Length == 0
        && !parameter.GenericParameterAttributes.HasFlag(GenericParameterAttributes.NotNullableValueTypeConstraint);

    /// <summary>Generic classes as the game uses them, like a pool of sparks, and what those consist of.</summary>
    static HashSet<Type> GenericsIn(Assembly assembly)
    {
        var found = new HashSet<Type>();
        var classes = new Queue<Type>(assembly.GetTypes());
        while (classes.TryDequeue(out var type))
            foreach (var used in type.GetFields(Every).Select(field => field.FieldType).Append(type.BaseType))
                if (used is { IsGenericType: true, ContainsGenericParameters: false } && used.Assembly != typeof(object).Assembly && found.Add(used)) classes.Enqueue(used);
        return found;
    }

    static void AddGround(World world)
    {
        var mesh = new TriangleMesh([new(-50, 0, -50), new(50, 0, -50), new(50, 0, 50), new(-50, 0, 50)], [0u, 2, 1, 0, 3, 2], true);
        var ground = world.CreateRigidBody();
        ground.AddShapes([new WatertightTriangle(mesh, 0), new WatertightTriangle(mesh, 1)], MassInertiaUpdateMode.Preserve);
        ground.MotionType = MotionType.Static;
    }

    /// <summary>Towards the middle, each a little askew.</summary>
    static SolverBody Throw(World world, float direction, int crash)
    {
        var body = world.CreateRigidBody();
        var inwards = new JVector(-MathF.Sin(direction), 0, -MathF.Cos(direction));
        body.Position = JVector.UnitY - 8 * inwards;
        body.Orientation = JQuaternion.CreateRotationY(direction + crash * 0.3f) * JQuaternion.CreateRotationX(crash * 0.02f);
        body.AddShape(new PointCloudShape(from i in Enumerable.Range(0, 8) select new JVector((i & 1) * 1.8f - 0.9f, (i >> 1 & 1) * 0.8f - 0.4f, (i >> 2) * 4 - 2f)));
        body.Velocity = 28 * inwards;
        body.EnableCcd = true;
        return body;
    }
}
