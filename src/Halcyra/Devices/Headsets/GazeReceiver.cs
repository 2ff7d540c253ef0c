using System.Numerics;
using Runtime.Drawing;
using Runtime.Ui;

namespace Halcyra.Devices;

/// <summary>What a click by a look does to the receiver: nothing, once for all, or it rests for a while.</summary>
public enum CooldownType { None, Disable, Interval }

/// <summary>On something that can be looked at: a look that lasts clicks it. Looking away for a moment only costs that moment.</summary>
public class GazeReceiver : Component, IPointerEnter, IPointerExit, IPointerClick
{
    const float ProximityInterval = 0.1f;

    /// <summary>Seconds; otherwise as the player has set it.</summary>
    public bool OverrideGazeTime;
    public float GazeTime = 2;

    public CooldownType Cooldown;

    /// <summary>Seconds of rest.</summary>
    public float CooldownInterval = 3;

    /// <summary>In metres; otherwise as the player has set it.</summary>
    public bool OverrideMaxInteractionDistance;
    public float InteractionDistance;

    Camera? gazer;
    double nextProximityCheck, restsUntil = double.MaxValue;
    float gazeTime;
    bool isClose, isHolding;

    public event Action? OnGazeEnter, OnGazeExit, OnGazeClick;
    public event Action<bool>? OnInteractableChanged;

    public bool IsBeingGazedAt { get; private set; }
    public bool IsInteractable { get; private set; } = true;

    /// <summary>From 0 to 1, where it clicks.</summary>
    public float GazeClickProgress => gazeTime / ClickTime;

    public float MaxInteractionDistance => OverrideMaxInteractionDistance ? InteractionDistance : VrManager.MaxGazeInteractionDistance;

    float ClickTime => OverrideGazeTime ? GazeTime : VrManager.GazeClickTime;

    public void OnPointerEnter(PointerEvent? pointer)
    {
        gazer = pointer?.Hit.Raycaster.OrNull()?.Camera;
        isClose = pointer is null || pointer.Hit.Distance <= MaxInteractionDistance;
        if (isClose) BeginGaze();
    }

    public void OnPointerExit(PointerEvent? pointer)
    {
        gazer = null;
        EndGaze();
    }

    public void OnPointerClick(PointerEvent? pointer)
    {
        if (IsInteractable && (pointer is null || pointer.Hit.Distance <= MaxInteractionDistance)) Click();
    }

    public void SetInteractable(bool isInteractable)
    {
        if (IsInteractable == isInteractable) return;
        IsInteractable = isInteractable;
        EndGaze();
        OnInteractableChanged.InvokeEach(isInteractable);
    }

    /// <summary>Rests from now on.</summary>
    public void StartInterval()
    {
        restsUntil = Clock.Time + CooldownInterval;
        ResetProgress();
        SetInteractable(false);
    }

    public void ResetProgress() => gazeTime = 0;

    protected override void Tick()
    {
        if (Clock.Time >= restsUntil)
        {
            restsUntil = double.MaxValue;
            SetInteractable(true);
            if (gazer.Exists() && isClose) BeginGaze();
        }
        if (gazer.Exists() && Clock.Time >= nextProximityCheck) CheckProximity();
        if (!IsInteractable || isHolding) return;
        gazeTime = Math.Clamp(gazeTime + (IsBeingGazedAt ? Clock.Delta : -Clock.Delta), 0, ClickTime);
        if (gazeTime >= ClickTime && IsBeingGazedAt) Click();
    }

    /// <summary>He may walk up to it, or away, while he looks.</summary>
    void CheckProximity()
    {
        nextProximityCheck = Clock.Time + ProximityInterval;
        bool wasClose = isClose;
        isClose = Vector3.Distance(Transform.Position, gazer!.Transform.Position) <= MaxInteractionDistance;
        if (isClose && !wasClose) BeginGaze();
        if (!isClose && wasClose) EndGaze();
    }

    void BeginGaze()
    {
        if (IsBeingGazedAt || !IsInteractable) return;
        IsBeingGazedAt = true;
        OnGazeEnter.InvokeEach();
    }

    void EndGaze()
    {
        if (!IsBeingGazedAt) return;
        if (isHolding) ResetProgress();
        IsBeingGazedAt = isHolding = false;
        OnGazeExit.InvokeEach();
    }

    void Click()
    {
        gazeTime = ClickTime;
        if (Cooldown == CooldownType.None) isHolding = true;
        else if (Cooldown == CooldownType.Interval) StartInterval();
        else
        {
            SetInteractable(false);
            IsEnabled = false;
        }
        OnGazeClick.InvokeEach();
    }
}
