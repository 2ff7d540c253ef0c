/*
 * Logs colliding pairs with their clock time; expired entries are dropped only during a query, so
 * the list grows while nobody asks.
 */
namespace Halcyra.Sessions;

/// <summary>Remembers for a moment who ran into whom.</summary>
public sealed class CollisionLogger(float logEntryLifetime = 0.5f)
{
    readonly List<(SceneObject First, SceneObject Second, double Time)> collisionLog = new(15);

    public void RegisterCollision(SceneObject first, SceneObject second) => collisionLog.Add((first, second, Clock.Time));

    /// <summary>In whichever order.</summary>
    public bool HasRecentCollision(SceneObject first, SceneObject second)
    {
        // Runs backwards so that RemoveAt shifts only entries already visited; a match returns at
        // once, leaving older expired entries to a later query.
        for (int i = collisionLog.Count - 1; i >= 0; i--)
        {
            var (one, other, time) = collisionLog[i];
            if (Clock.Time - time > logEntryLifetime) collisionLog.RemoveAt(i);
            else if (one == first && other == second || one == second && other == first) return true;
        }
        return false;
    }
}
