using System.Text.Json;

namespace Halcyra.Core;

/// <summary>What a stand-in for an outside service remembers: a file beside the player's data, as if it lay with the service.</summary>
public sealed class ServiceMemory(string service)
{
    static readonly JsonSerializerOptions layout = new() { WriteIndented = true };

    Dictionary<string, string> Values => field ??= Read();

    string FilePath => Path.Combine(App.ServicesFolder, $"{service}.json");

    public string Get(string key, string otherwise = "") => Values.GetValueOrDefault(key, otherwise);

    /// <summary>Written at once, while the game goes on.</summary>
    public void Set(string key, string value)
    {
        if (Values.TryGetValue(key, out string? known) && known == value) return;
        Values[key] = value;
        Files.ReplaceInBackground(FilePath, JsonSerializer.SerializeToUtf8Bytes(Values, layout), trouble =>
        {
            if (trouble is not null) HcDebug.LogWarning($"The service \"{service}\" can't remember anything: {trouble.Message}");
        });
    }

    Dictionary<string, string> Read()
    {
        try { return File.Exists(FilePath) ? JsonSerializer.Deserialize<Dictionary<string, string>>(Files.Read(FilePath)) ?? [] : []; }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            HcDebug.LogWarning($"The service \"{service}\" has forgotten everything: {exception.Message}");
            return [];
        }
    }
}
