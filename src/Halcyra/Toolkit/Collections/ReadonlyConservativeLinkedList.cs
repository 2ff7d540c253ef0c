namespace Halcyra.Toolkit;

/// <summary>Shows somebody else's list without letting it be changed.</summary>
public sealed class ReadonlyConservativeLinkedList<T> : ReadonlyList<T> where T : class
{
    ConservativeLinkedList<T> sourceList = [];

    /// <summary>Shows nothing until it is given a list.</summary>
    public ReadonlyConservativeLinkedList() { }

    public ReadonlyConservativeLinkedList(ConservativeLinkedList<T> source) => SetSourceList(source);

    public override int Count => sourceList.Count;

    public override T this[int index] => sourceList[index];

    public void SetSourceList(ConservativeLinkedList<T> newSource)
    {
        ArgumentNullException.ThrowIfNull(newSource);
        sourceList = newSource;
    }

    public ConservativeLinkedList<T>.Enumerator GetEnumerator() => sourceList.GetEnumerator();

    protected override IEnumerator<T> Enumerate() => GetEnumerator();
}
