namespace Halcyra.Commerce;

public enum ConsentFormStatus { Unknown, Required, NotRequired, Obtained }

/// <summary>
/// The service that asks players what ads may do, beside the <see cref="PrivacyManager"/>. It may answer from any thread,
/// late or never; an answer is a text if something went wrong.
/// </summary>
public interface IConsentForm
{
    ConsentFormStatus Status { get; }
    bool IsFormAvailable { get; }

    /// <summary>The law lets ads be asked for, whatever the player answered.</summary>
    bool CanRequestAds { get; }

    /// <summary>The player said yes.</summary>
    bool HasConsented { get; }

    bool IsOnScreen { get; }

    void RequestUpdate(ConsentRequest request, Action<string?> onDone);

    /// <summary>Asks the player, unless he has answered before.</summary>
    void LoadAndShowIfRequired(Action<string?> onDone);

    /// <summary>Takes the form away; if it isn't there yet, it won't come.</summary>
    void Dismiss();
}

public sealed record ConsentRequest(bool IsUnderAgeOfConsent);
