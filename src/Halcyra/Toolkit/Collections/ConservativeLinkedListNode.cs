namespace Halcyra.Toolkit;

/// <summary>The place of an item in a <see cref="ConservativeLinkedList{T}"/>. It serves another item once its own has left.</summary>
public sealed class ConservativeLinkedListNode<TItem> where TItem : class
{
    // The nodes form a ring: the last one leads to the first.
    internal ConservativeLinkedListNode<TItem>? previous, next;
    internal TItem? item;

    /// <summary>None while it waits for its next use.</summary>
    internal ConservativeLinkedList<TItem>? List { get; set; }

    public TItem Value
    {
        get => item!;
        set => List!.Replace(this, value);
    }

    public ConservativeLinkedListNode<TItem>? Previous => this == List?.First ? null : previous;
    public ConservativeLinkedListNode<TItem>? Next => next == List?.First ? null : next;
}
