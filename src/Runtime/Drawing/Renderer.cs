namespace Runtime.Drawing;

/// <summary>What can be seen of an object, as long as it is switched on.</summary>
public abstract class Renderer : Component
{
    internal static readonly List<Renderer> Running = [];

    /// <summary>None is a plain white one. Set the same for several renderers to change them together.</summary>
    public Material? Material;

    public bool CastsShadow = true;

    Material? own;
    int place;

    /// <summary>The space it takes in the world, along the axes.</summary>
    public abstract Box Bounds { get; }

    /// <summary>The material, as a copy that only this renderer has.</summary>
    public Material OwnMaterial()
    {
        if (!own.Exists() || Material != own) Material = own = (Material.OrNull() ?? Material.Plain).Copy();
        return own;
    }

    internal virtual void AddTo(DrawList list) { }

    protected internal override void OnActivated()
    {
        place = Running.Count;
        Running.Add(this);
    }

    protected internal override void OnDeactivated()
    {
        Running[place] = Running[^1];
        Running[place].place = place;
        Running.RemoveAt(Running.Count - 1);
    }
}
