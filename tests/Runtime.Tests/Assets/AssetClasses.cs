/*
 * Gives the asset tests components and data assets with fields of many kinds, to be filled from
 * XML: numbers, flags, lists, nested objects, references and listeners. They hold next to no logic
 * of their own.
 */
using System.Numerics;

namespace Tests;

// What the files of these tests are made of.

public sealed class Plate : Component { public Color Fill = Color.White; public float[] Corners = []; }

public class Knob : Component { public Listeners OnTurn = new(); public int Steps; public Side Sides; }

public sealed class FineKnob : Knob { public int Decimals; }

[Flags]
public enum Side { None, Left, Right }

public sealed class Panel : Component
{
    public Knob? Knob;
    public Transform? Seat;
    public Motor? Motor;
    public Grip Grip = new();
    public Grip? SpareGrip;
    [Setting] int secret = 3;
    /// <summary>
    /// Not carried over to a copy, which begins with 0.5 again.
    /// </summary>
    [RunTimeOnly] public float Volume = 0.5f;

    public int Secret => secret;
    public void SetVolume(float volume) => Volume = volume;
    public void Close() => Object.Destroy();
}

public sealed class Grip { public float Front = 1, Rear = 2; public Vector3 Axis; }

public sealed class Motor : DataAsset
{
    public float[] Gears = [];
    public Curve Torque = new();
    public List<Extra> Extras = [];
    public Motor? Spare;
    /// <summary>
    /// Count the callbacks, so that a test can tell a loaded asset from a copy made while running.
    /// </summary>
    [RunTimeOnly] public int Created, Removed;

    protected override void OnCreate() => Created++;
    protected override void OnRemoved() => Removed++;
}

/// <summary>
/// Being abstract, it can't be made itself: each element in a list of extras has to name Horn or
/// Lamp.
/// </summary>
public abstract class Extra { public int Amount = 1; }

public sealed class Horn : Extra { public string Tone = ""; }

public sealed class Lamp : Extra { public Color Light; }
