using System.Numerics;
using Halcyra.World;
using Runtime.Sound;

namespace Halcyra.Economy;

/// <summary>Shows from afar how good an item is: upright to whoever looks, however the item lies.</summary>
public sealed class ItemHighlight : Component
{
    /// <summary>Sounds when the item appears, at a pitch of its own.</summary>
    public SoundSource? Source;
    public Vector2 PitchRange = Vector2.One;

    protected override void OnActivated()
    {
        if (Source.Exists()) Source.Pitch = Chance.Float(PitchRange.X, PitchRange.Y);
    }

    protected override void LateTick()
    {
        if (CameraManager.Instance.OrNull()?.ActiveCamera.OrNull() is { } seeing) Transform.Rotation = seeing.Transform.Rotation;
    }
}
