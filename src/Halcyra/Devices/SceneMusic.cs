using Runtime.Sound;

namespace Halcyra.Devices;

/// <summary>The songs of a scene. One of them plays from its start.</summary>
public sealed class SceneMusic : Component
{
    public SoundClip[] Songs = [];

    public void Play()
    {
        if (Songs.Length > 0 && !Songs.Contains(MusicManager.Instance.Song)) MusicManager.Instance.Play(Chance.Pick(Songs));
    }

    protected override void OnStart() => Play();
}
