using System.Numerics;

namespace Runtime;

/// <summary>A component that decides the local place of its transform, as UI rectangles do: asked only after a change.</summary>
interface IPlacer
{
    void Place(ref Vector3 position, ref Quaternion rotation, ref Vector3 scale);

    /// <summary>Somebody has set the transform's local position.</summary>
    void Moved(Vector3 position);
}
