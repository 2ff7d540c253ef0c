using System.Xml;
using System.Xml.Linq;
using Halcyra.Storage;

namespace Brakka.Progression;

/// <summary>
/// A guide who leads through the game in steps. What he says stands in a file of the folder "Tutorials", each message under
/// the id of its step.
/// </summary>
public abstract class Tutorial
{
    const string MessagesRootFolder = "Tutorials/", PropertiesKey = "COMPLETED_TUTORIAL_";

    readonly Dictionary<string, TutorialStep> stepsById = [];
    readonly Dictionary<string, TutorialMessage> tutorialMessages = [];
    TutorialStep[] steps = [];

    protected Tutorial(string id, string messagesFileName, TutorialStep[] steps)
    {
        Id = id;
        SetSteps(steps);
        LoadMessages(messagesFileName);
    }

    public string Id { get; }
    public IReadOnlyList<TutorialStep> Steps => steps;

    /// <summary>The file that the messages came from.</summary>
    public TextAsset? TutorialMessages { get; private set; }

    public void SetSteps(TutorialStep[] newSteps)
    {
        steps = newSteps;
        stepsById.Clear();
        foreach (var step in newSteps) stepsById[step.Id] = step;
    }

    public TutorialStep? GetStep(string stepId) => stepsById.GetValueOrDefault(stepId);
    public TutorialMessage? GetMessage(string id) => tutorialMessages.GetValueOrDefault(id);

    // Messages

    public void LoadMessages(string fileName)
    {
        string path = MessagesRootFolder + fileName;
        if (ResourcesManager.Load<TextAsset>(path).OrNull() is { } found) LoadMessages(found);
        else Log.Warning($"Could not find tutorial messages at path \"{path}\" for tutorial \"{Id}\".");
    }

    public void LoadMessages(TextAsset? textAsset)
    {
        TutorialMessages = textAsset;
        tutorialMessages.Clear();
        if (!textAsset.Exists()) return;
        if (ReadRoot(textAsset) is not { } root)
        {
            Log.Warning("Could not find <messages> root in the tutorial messages file.");
            return;
        }
        foreach (var element in root.Elements("message"))
            if (element.Attribute("id")?.Value is { } id) tutorialMessages[id] = TutorialMessage.Read(id, element);
    }

    public void ReloadMessages() => LoadMessages(TutorialMessages);

    static XElement? ReadRoot(TextAsset file)
    {
        try { return XDocument.Parse(file.Text, LoadOptions.PreserveWhitespace).Element("messages"); }
        catch (XmlException exception)
        {
            Log.Warning($"{file.Name}: {exception.Message}");
            return null;
        }
    }

    // Completion: a guide that was sent away doesn't come back either.

    public virtual bool HasBeenCompleted() => PlayerProfile.Main?.Properties.GetBool(GetPropertiesKey(), false) ?? false;

    public void SetCompleted(bool hasBeenCompleted, bool saveProfile) => SetCompleted(hasBeenCompleted, PlayerProfile.Main, saveProfile);

    public virtual void SetCompleted(bool hasBeenCompleted, PlayerProfile? profile, bool saveProfile)
    {
        profile?.Properties.SetBool(GetPropertiesKey(), hasBeenCompleted);
        if (saveProfile) PlayerProfileManager.IsSavePending = true;
    }

    string GetPropertiesKey() => PropertiesKey + Id;

    /// <summary>Before the first step.</summary>
    protected internal virtual void OnStarted() { }

    /// <summary>Once a frame while it runs.</summary>
    protected internal virtual void Update() { }

    /// <summary>While the last step is still there.</summary>
    protected internal virtual void OnEnded(bool isCompleted) => SetCompleted(true, saveProfile: true);
}
