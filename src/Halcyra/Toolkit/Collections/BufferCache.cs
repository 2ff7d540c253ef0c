using System.Collections;

namespace Halcyra.Toolkit;

/// <summary>Lends one scratch list for each element type, so that searches don't make a new one every time.</summary>
public sealed class BufferCache
{
    readonly Dictionary<Type, IList> buffersByType = [];

    /// <summary>An empty list, the caller's until somebody asks for the same type again.</summary>
    public List<T> GetBuffer<T>()
    {
        if (!buffersByType.TryGetValue(typeof(T), out var buffer)) buffersByType[typeof(T)] = buffer = new List<T>();
        buffer.Clear();
        return (List<T>)buffer;
    }

    public void Clear() => buffersByType.Clear();
}
