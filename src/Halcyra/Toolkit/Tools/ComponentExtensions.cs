using Runtime.Sound;

namespace Halcyra.Toolkit;

public static class ComponentExtensions
{
    /// <inheritdoc cref="SceneObjectExtensions.TryAddComponent"/>
    public static T TryAddComponent<T>(this Component component) where T : Component, new() => component.Object.TryAddComponent<T>();

    /// <inheritdoc cref="SceneObjectExtensions.IsAsset"/>
    public static bool IsAsset(this Component component) => component.Object.IsAsset();
}

public static class AudioSourceExtensions
{
    /// <summary>Starts or stops it; one that plays already goes on.</summary>
    public static void SetPlaying(this SoundSource source, bool play)
    {
        if (source.IsPlaying == play) return;
        if (play) source.Play();
        else source.Stop();
    }
}
