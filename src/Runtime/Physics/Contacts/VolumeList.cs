namespace Runtime.Physics;

/// <summary>Looks into every trigger after each step. Being asked, the world answers for sleeping bodies too.</summary>
sealed class VolumeList
{
    enum Change { Enter, Stay, Exit }

    static readonly Action<IVolumeListener, Collider>
        enter = static (listener, other) => listener.OnVolumeEnter(other),
        stay = static (listener, other) => listener.OnVolumeStay(other),
        exit = static (listener, other) => listener.OnVolumeExit(other);

    readonly List<Volume> volumes = [];
    readonly List<(Volume Volume, Collider Other, Change Change)> news = [];
    readonly List<Collider> found = [];

    public void Add(Collider trigger) => volumes.Add(new(trigger));

    /// <summary>Whoever is inside leaves in the next step: this may come in the middle of the news.</summary>
    public void Remove(Collider trigger)
    {
        foreach (var volume in volumes) volume.IsGone |= volume.Trigger == trigger;
    }

    public void Update()
    {
        foreach (var volume in volumes)
        {
            found.Clear();
            if (!volume.IsGone) PhysicsWorld.FindInside(volume.Trigger, found);
            for (int i = volume.Inside.Count - 1; i >= 0; i--)
            {
                var other = volume.Inside[i];
                if (found.Contains(other)) continue;
                volume.Inside.RemoveAt(i);
                news.Add((volume, other, Change.Exit));
            }
            foreach (var other in found)
            {
                bool isInside = volume.Inside.Contains(other);
                news.Add((volume, other, isInside ? Change.Stay : Change.Enter));
                if (!isInside) volume.Inside.Add(other);
            }
        }
        volumes.RemoveAll(static volume => volume.IsGone);
    }

    public void Tell()
    {
        for (int i = 0; i < news.Count; i++)
        {
            var (volume, other, change) = news[i];
            if (change == Change.Exit) Callbacks.Tell(volume.Trigger.Object, exit, other);
            else if (other.IsRunning && !volume.IsGone) Callbacks.Tell(volume.Trigger.Object, change == Change.Enter ? enter : stay, other);
            else if (change == Change.Enter) volume.Inside.Remove(other); // It never came in, so it doesn't leave either.
        }
        news.Clear();
    }

    sealed class Volume(Collider trigger)
    {
        public Collider Trigger => trigger;
        public readonly List<Collider> Inside = [];
        public bool IsGone;
    }
}
