using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Runtime;

/// <summary>Small values of this machine's user, kept between runs. Written at the end of the program and by <see cref="Flush"/>.</summary>
public static class Preferences
{
    /// <summary>Numbers like NaN are written as text and count as none later, instead of keeping all others from being saved.</summary>
    static readonly JsonSerializerOptions layout = new() { WriteIndented = true, NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals };

    static volatile bool isChanged;

    static string FilePath => Path.Combine(App.DataFolder, "preferences.json");
    static JsonObject Values => field ??= Read();

    public static bool Has(string key) => Values.ContainsKey(key);
    public static int GetInt(string key, int otherwise = 0) => Get(key, otherwise);
    public static float GetFloat(string key, float otherwise = 0) => Get(key, otherwise);
    public static string GetText(string key, string otherwise = "") => Get(key, otherwise);

    public static void Set(string key, int value) => Change(key, JsonValue.Create(value));
    public static void Set(string key, float value) => Change(key, JsonValue.Create(value));
    public static void Set(string key, string value) => Change(key, JsonValue.Create(value));

    public static void Delete(string key) => isChanged |= Values.Remove(key);

    public static void Flush() => FlushInBackground().Wait();

    /// <summary>The same while the game goes on.</summary>
    public static Task FlushInBackground()
    {
        if (!isChanged) return Task.CompletedTask;
        isChanged = false;
        return Files.ReplaceInBackground(FilePath, Encoding.UTF8.GetBytes(Values.ToJsonString(layout)), NoteOutcome);
    }

    static void NoteOutcome(Exception? exception)
    {
        if (exception is null) return;
        isChanged = true;
        if (!DiskTrouble.IsCauseOf(exception)) Log.Exception(exception);
        else if (DiskTrouble.Note(FilePath, exception)) Log.Error($"Nothing can be saved: {exception.Message}");
    }

    /// <summary>A value of another kind counts as none.</summary>
    static T Get<T>(string key, T otherwise) => Values[key] is JsonValue value && value.TryGetValue(out T? found) ? found : otherwise;

    static void Change(string key, JsonValue? value)
    {
        Values[key] = value;
        isChanged = true;
    }

    static JsonObject Read()
    {
        try
        {
            return File.Exists(FilePath) ? Parse(Files.Read(FilePath)) : [];
        }
        catch (Exception exception) when (DiskTrouble.IsCauseOf(exception))
        {
            Log.Error($"Settings can't be read: {exception.Message}");
            return [];
        }
    }

    static JsonObject Parse(byte[] text)
    {
        try
        {
            // Without the option a name that is there twice would fail later, at the first question.
            return JsonNode.Parse(text, null, new() { AllowDuplicateProperties = false }) as JsonObject ?? throw new JsonException("no object");
        }
        catch (JsonException)
        {
            Log.Error($"The settings were damaged. They begin anew; the old file is now {Files.SetAside(FilePath)}");
            return [];
        }
    }
}
