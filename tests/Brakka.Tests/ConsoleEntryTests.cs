/*
 * Searches the engine's and the game's assembly by reflection for classes with a static console
 * entry but no InitialisedAtStartAttribute, and fails with their names.
 */
using System.Reflection;

namespace Tests;

public class ConsoleEntryTests
{
    /// <summary>Otherwise an entry would be made after the configs that set it have run.</summary>
    [Fact]
    public void Classes_with_console_entries_are_initialised_at_the_start()
    {
        // NonPublic is needed to find private entries too; a field counts if its type is
        // ConCommandBase or derives from it.
        const BindingFlags Static = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        var late = from assembly in new[] { typeof(HalcyraCore).Assembly, Assembly.Load("Brakka") }
                   from type in assembly.GetTypes()
                   where Array.Exists(type.GetFields(Static), field => field.FieldType.IsAssignableTo(typeof(ConCommandBase)))
                   where !type.IsDefined(typeof(InitialisedAtStartAttribute), inherit: false)
                   select type.Name;
        Assert.Empty(late);
    }
}
