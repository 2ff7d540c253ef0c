using System.Numerics;

namespace Runtime.Drawing;

/// <summary>
/// Smoke, sparks, flames: many small things that fly out along the forward axis. Effects below it in the tree belong to
/// it: they play and stop together. Pairs of numbers are ranges.
/// </summary>
public sealed class ParticleEffect : EffectRenderer
{
    struct Particle
    {
        public Vector3 Place, Speed;
        public float Age, Life, Size, Seed;
    }

    /// <summary>Whatever moves faster was put elsewhere, and leaves nothing on the way.</summary>
    const float FastestMove = 150;

    /// <summary>Apart from the game's own, so that a run with a picture has the same chances as one without.</summary>
    static readonly Random random = new(1);
    static readonly List<ParticleEffect> family = [];

    public EffectShape Shape;
    public bool PlaysAtStart = true;

    /// <summary>Particles a second, for so long; without an end if it loops.</summary>
    public float Rate = 10, Duration = 1;
    public bool Loops = true;

    /// <summary>As many more at once when it begins.</summary>
    public int Burst;
    public int MaxCount = 200;

    public Vector2 Life = new(1, 1), Speed = new(1, 1), Size = new(0.5f, 0.5f);

    /// <summary>Degrees around the forward axis; 180 is every direction.</summary>
    public float Spread = 15;

    /// <summary>They begin anywhere in a ball of this size.</summary>
    public float Radius;

    /// <summary>Downwards; hot smoke has a negative one.</summary>
    public float Gravity;

    /// <summary>The part of its speed that a particle loses in a second.</summary>
    public float Drag;

    /// <summary>How much of the speed of its object a particle takes along.</summary>
    public float Inherit;

    /// <summary>Seconds of its way that a particle is drawn along.</summary>
    public float Stretch;

    /// <summary>They stay with the object when it moves, like a flame.</summary>
    public bool IsLocal;

    /// <summary>0 is lit by the scene; above that they shine by themselves.</summary>
    public float Glow;

    /// <summary>Over the life of a particle.</summary>
    public Curve Growth = new(new Curve.Key(0, 1, 0));
    public Gradient Colors = new(new Gradient.Key(0, Color.White), new Gradient.Key(1, Color.White.WithAlpha(0)));

    Particle[] particles = [];
    int count;
    float owed, strength = 1;
    double began, lastBorn = double.NegativeInfinity;
    Vector3 lastPlace;

    /// <summary>Until it is stopped or its time is over.</summary>
    public bool IsEmitting { get; private set; }

    /// <summary>Until the last particle is gone. Without a window it is the same, though there are none.</summary>
    public bool IsPlaying => IsEmitting || Clock.Time < lastBorn + Life.Y;

    public override Box Bounds
    {
        get
        {
            var bounds = Box.Empty;
            for (int i = 0; i < count; i++) bounds = bounds.With(InWorld(particles[i].Place));
            var reach = new Vector3(Size.Y * 2);
            return bounds.IsEmpty ? bounds : new(bounds.Min - reach, bounds.Max + reach);
        }
    }

    /// <param name="strength">So many times as many particles in its burst, and as large.</param>
    public void Play(bool withChildren = true, float strength = 1)
    {
        Begin(strength);
        if (!withChildren) return;
        foreach (var effect in Family()) effect.Begin(strength);
    }

    /// <param name="clear">Also removes the living particles, instead of letting them finish.</param>
    public void Stop(bool withChildren = true, bool clear = false)
    {
        End(clear);
        if (!withChildren) return;
        foreach (var effect in Family()) effect.End(clear);
    }

    protected internal override void OnActivated()
    {
        base.OnActivated();
        if (PlaysAtStart) Begin(1);
    }

    protected internal override void OnDeactivated()
    {
        base.OnDeactivated();
        End(clear: true);
    }

    protected internal override void LateTick()
    {
        if (!IsPlaying)
        {
            count = 0;
            return;
        }
        if (GameWindow.CanDraw) Move(Clock.Delta);
        if (IsEmitting) Emit(Clock.Delta); // First, so that a long frame doesn't swallow a short burst.
        if (!Loops && Clock.Time - began >= Duration) IsEmitting = false;
        lastPlace = Transform.Position;
    }

    void Begin(float newStrength)
    {
        strength = newStrength;
        (IsEmitting, began, owed, lastPlace) = (true, Clock.Time, MathF.Round(Burst * strength, MidpointRounding.AwayFromZero), Transform.Position);
        if (Burst > 0) lastBorn = Clock.Time;
    }

    void End(bool clear)
    {
        IsEmitting = false;
        if (clear) (count, lastBorn) = (0, double.NegativeInfinity);
    }

    /// <summary>This one and all below it.</summary>
    List<ParticleEffect> Family()
    {
        family.Clear();
        Object.GetAll(family);
        return family;
    }

    void Move(float seconds)
    {
        float kept = MathF.Exp(-Drag * seconds);
        for (int i = count - 1; i >= 0; i--)
        {
            ref var particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
            {
                particle = particles[--count];
                continue;
            }
            particle.Speed *= kept;
            particle.Speed.Y -= Gravity * seconds;
            particle.Place += particle.Speed * seconds;
        }
    }

    void Emit(float seconds)
    {
        owed += Rate * seconds;
        if (owed < 1) return;
        lastBorn = Clock.Time;
        if (!GameWindow.CanDraw)
        {
            owed %= 1;
            return;
        }
        if (particles.Length < MaxCount) Array.Resize(ref particles, MaxCount);
        if (Vector3.Distance(lastPlace, Transform.Position) > FastestMove * seconds) lastPlace = Transform.Position;
        var carried = seconds > 0 ? (Transform.Position - lastPlace) / seconds * Inherit : default;
        for (int born = (int)owed, i = 0; i < born && count < MaxCount; i++)
            particles[count++] = New(Vector3.Lerp(lastPlace, Transform.Position, (i + 1f) / born), carried);
        owed %= 1;
    }

    Particle New(Vector3 from, Vector3 carried)
    {
        var around = Direction(180);
        var speed = Direction(Spread) * Between(Speed);
        return new()
        {
            Place = IsLocal ? around * Radius * random.NextSingle() : from + around * Radius * random.NextSingle(),
            Speed = IsLocal ? speed : Vector3.Transform(speed, Transform.Rotation) + carried,
            Life = MathF.Max(0.01f, Between(Life)), Size = Between(Size) * strength, Seed = random.NextSingle(),
        };
    }

    static float Between(Vector2 range) => float.Lerp(range.X, range.Y, random.NextSingle());

    /// <summary>Within so many degrees of forward.</summary>
    static Vector3 Direction(float spread)
    {
        float z = float.Lerp(MathF.Cos(spread * Maths.ToRadians), 1, random.NextSingle()), side = MathF.Sqrt(MathF.Max(0, 1 - z * z));
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        return new(cos * side, sin * side, z);
    }

    Vector3 InWorld(Vector3 place) => IsLocal ? Transform.ToWorld(place) : place;

    internal override void AddTo(EffectList list)
    {
        for (int i = 0; i < count; i++)
        {
            ref readonly var particle = ref particles[i];
            if (particle.Seed > Quality.Current.Particles && Burst != 1) continue; // Less of many, but never none of one.
            float age = particle.Age / particle.Life, size = particle.Size * Growth[age] / 2;
            var paint = EffectPaint.Of(Colors[age], Glow, list.SceneLight, Shape == EffectShape.Smoke ? 0.8f : 0.15f);
            var (right, up) = Shape == EffectShape.Chip ? Turned(list, particle.Seed * 20 + particle.Age * 9) : (list.Right, list.Up);
            (right, up) = (right * size, up * size);
            if (Stretch > 0 && particle.Speed != default) (right, up) = Stretched(list, particle, size);
            list.AddQuad(InWorld(particle.Place), right, up, paint, Shape, particle.Seed);
        }
    }

    /// <summary>Drawn along the way that it goes while the picture is taken.</summary>
    (Vector3, Vector3) Stretched(EffectList list, in Particle particle, float size)
    {
        var way = IsLocal ? Transform.DirectionToWorld(particle.Speed) : particle.Speed;
        var across = Vector3.Cross(way, list.Eye - InWorld(particle.Place));
        return (way * (Stretch / 2) + Vector3.Normalize(way) * size, across == default ? list.Up * size : Vector3.Normalize(across) * size);
    }

    static (Vector3, Vector3) Turned(EffectList list, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return (list.Right * cos + list.Up * sin, list.Up * cos - list.Right * sin);
    }
}
