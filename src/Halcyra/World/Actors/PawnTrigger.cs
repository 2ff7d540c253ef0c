using Runtime.Physics;

namespace Halcyra.World;

/// <summary>A volume that knows which pawns are inside. One is, as long as any of its colliders is.</summary>
public class PawnTrigger : Component, IVolumeListener
{
    /// <summary>Only colliders on these layers count.</summary>
    public LayerMask PawnLayerMask = LayerMask.All;

    /// <summary>A collider may come off its pawn while it is inside.</summary>
    readonly Dictionary<Collider, Pawn> pawnsByCollider = [];
    readonly Dictionary<Pawn, int> pawnCounts = [];
    readonly List<Pawn> pawns = [];

    public event Action<Pawn>? OnPawnEntered;
    public event Action<Pawn>? OnPawnLeft;

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyList<Pawn> Pawns => pawns;

    public bool HasPawn(Pawn pawn) => pawnCounts.ContainsKey(pawn);

    /// <summary>How many of its colliders are inside.</summary>
    public int GetPawnCount(Pawn pawn) => pawnCounts.GetValueOrDefault(pawn);

    public void AddPawn(Pawn pawn)
    {
        int count = GetPawnCount(pawn);
        pawnCounts[pawn] = count + 1;
        if (count > 0) return;
        pawns.Add(pawn);
        pawn.OnDestroyed += OnPawnDestroyed;
        OnPawnEntered.InvokeEach(pawn);
    }

    public void ReducePawnCount(Pawn pawn)
    {
        if (!pawnCounts.TryGetValue(pawn, out int count)) return;
        if (count > 1) pawnCounts[pawn] = count - 1;
        else RemovePawn(pawn);
    }

    public void RemovePawn(Pawn pawn)
    {
        if (!pawnCounts.Remove(pawn)) return;
        pawns.Remove(pawn);
        pawn.OnDestroyed -= OnPawnDestroyed;
        OnPawnLeft.InvokeEach(pawn);
    }

    public bool TryGetPawn(Collider collider, out Pawn pawn)
    {
        pawn = PawnLayerMask.Has(collider.Object.Layer) ? collider.Object.GetInParents<Pawn>()! : null!;
        return pawn.Exists();
    }

    public void OnVolumeEnter(Collider other)
    {
        if (!TryGetPawn(other, out Pawn pawn)) return;
        pawnsByCollider[other] = pawn;
        AddPawn(pawn);
    }

    /// <summary>Switched on again, it finds who is inside already.</summary>
    public void OnVolumeStay(Collider other)
    {
        if (!pawnsByCollider.ContainsKey(other)) OnVolumeEnter(other);
    }

    public void OnVolumeExit(Collider other)
    {
        if (pawnsByCollider.Remove(other, out Pawn? pawn)) ReducePawnCount(pawn);
    }

    protected override void OnDeactivated()
    {
        pawnsByCollider.Clear();
        foreach (var pawn in pawns.ToArray()) RemovePawn(pawn);
    }

    void OnPawnDestroyed(Actor pawn) => RemovePawn((Pawn)pawn);
}
