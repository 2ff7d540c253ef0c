namespace Halcyra.Toolkit;

/// <summary>An on/off flag. What a listener asks for while a change is being announced is done after that.</summary>
public sealed class ActivityModule
{
    bool wantedActive, isChangingActiveness;

    public event Action? OnActiveChanged;

    public bool IsActive { get; private set; }

    public void SetActive(bool newActive)
    {
        wantedActive = newActive;
        if (isChangingActiveness) return;
        isChangingActiveness = true;
        try
        {
            while (IsActive != wantedActive)
            {
                IsActive = wantedActive;
                OnActiveChanged?.Invoke();
            }
        }
        finally { isChangingActiveness = false; }
    }
}
