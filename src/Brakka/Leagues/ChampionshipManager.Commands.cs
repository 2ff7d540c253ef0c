namespace Brakka.Leagues;

public sealed partial class ChampionshipManager
{
    static readonly BoolConVar retainInactive = new("ch_career_retain_inactive_championships", false, "Toggles retaining of inactive championships in the player's profile.");
    static readonly BoolConVar saveMatchDriverRecords = new("ch_save_matchdriverrecords", false, "Toggles the saving of match driver records.");
    static readonly BoolConVar saveTransientDrivers = new("ch_save_transientdrivers", false, "Toggles saving drivers of teams other than the player's team.");

    public static bool RetainsInactiveChampionships => retainInactive;
    public static bool SavesMatchDriverRecords => saveMatchDriverRecords;
    public static bool SavesTransientDrivers => saveTransientDrivers;
}
