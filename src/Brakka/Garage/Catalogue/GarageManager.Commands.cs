/*
 * Adds the garage's console commands and the variable for the upgrade paywall rate, which
 * AwakeManager binds to the remote setting of the same name. The preset commands act on the
 * selected car slot of the current garage and change nothing if either is absent. Listing reads
 * the manager's catalogue, so it shows parts only once that has been loaded.
 */
using System.Globalization;
using System.Text;
using Halcyra.Economy;

namespace Brakka.Garage;

[InitialisedAtStart]
public partial class GarageManager
{
    /// <summary>The part of an upgrade's levels that takes time.</summary>
    public static readonly FloatConVar UpgradePaywallRate = new("garage_upgradepaywallrate", 0, "", ConFlags.Development);

    static readonly ConCommand setPreset = new("garage_setpreset", SetPreset, "<preset num ID>", "Sets the preset of the active car slot.");
    static readonly ConCommand createPreset = new("garage_createpreset", () => GarageModule.Instance?.SelectedCarSlot?.CreatePreset(setAsActive: true), "Creates a preset for the active car slot.");
    static readonly ConCommand listModifications = new("garage_listmods", ListModifications, "Lists all modifications.");

    static void SetPreset(string[] arguments)
    {
        // Takes exactly one whole number; the invariant culture makes it read alike under any
        // system language.
        if (arguments.Length != 1 || !int.TryParse(arguments[0], CultureInfo.InvariantCulture, out int numId)) setPreset.PrintSyntaxError();
        else if (GarageModule.Instance?.SelectedCarSlot is { } carSlot)
        {
            if (carSlot.GetPreset(numId) is { } preset) carSlot.SetActivePreset(preset);
            else LogWarning($"Unable to find preset with num ID {numId}.");
        }
    }

    static void ListModifications(string[] arguments)
    {
        var listed = Instance.Modifications;
        if (arguments.Length > 0)
        {
            // Only the first argument counts, and it must equal the category's ID, including upper
            // and lower case.
            if (Instance.GetModificationCategory(arguments[0]).OrNull() is not { } category)
            {
                LogWarning($"Category \"{arguments[0]}\" could not be found.");
                return;
            }
            listed = category.Modifications;
        }
        var text = new StringBuilder("--- Modifications ---\n<color=orange>#\t# Cool\t# ID\tID\t\t\t\t\tPrice (soft)</color>");
        // Row numbers start at 1 and follow the chosen list, so a part can have another one when
        // its category is listed alone.
        for (int i = 0; i < listed.Count; i++)
            text.Append($"\n{i + 1}\t{listed[i].CoolnessRanking}\t\t{listed[i].NumId}\t\t{listed[i].Id}\t\t${listed[i].GetPrice(CurrencyType.Soft)}");
        Log(text.ToString());
    }
}
