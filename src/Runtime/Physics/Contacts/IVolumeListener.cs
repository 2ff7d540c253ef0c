namespace Runtime.Physics;

/// <summary>
/// For components beside a trigger. What is destroyed, switched off or moved to another layer inside leaves in the
/// next step: it may no longer exist then, but is still the same key.
/// </summary>
public interface IVolumeListener
{
    void OnVolumeEnter(Collider other);

    /// <summary>In every step, once for each collider inside.</summary>
    void OnVolumeStay(Collider other) { }

    void OnVolumeExit(Collider other) { }
}
