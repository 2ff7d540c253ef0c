/*
 * Pools sound sources so that many clips can play at once, each wrapped together with the
 * categorizer that sets its share of the volume.
 */
using Runtime.Sound;

namespace Halcyra.Devices;

/// <summary>A source is free again once its sound has ended.</summary>
public sealed class AudioSourcePool(int id, PoolingProfile profile, Transform? itemParent, SoundSource? template = null)
    : WrappedComponentPoolBase<SoundSource, AudioSourceWrapper>(id, profile, itemParent, template)
{
    public AudioSourcePool(PoolingProfile profile, Transform? itemParent, SoundSource? template = null)
        : this(InvalidId, profile, itemParent, template) { }

    /// <summary>
    /// IsPlaying is false before the start too, so a source that was taken but not started counts
    /// as inactive.
    /// </summary>
    protected override bool IsEngineObjectActive(AudioSourceWrapper item) => base.IsEngineObjectActive(item) && item.Component.IsPlaying;
}

/// <summary>Each source follows the volume of its category.</summary>
public sealed class AudioSourceWrapper : ComponentWrapperBase<SoundSource, AudioSourceWrapper>
{
    public AudioCategorizer AudioCategorizer { get; private set; } = null!;

    /// <summary>
    /// A categorizer that is there already is kept, and its category with it.
    /// </summary>
    protected override void OnEngineObjectSet() => AudioCategorizer = Object.GetOrAdd<AudioCategorizer>();
}
