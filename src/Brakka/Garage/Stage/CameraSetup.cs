namespace Brakka.Garage;

/// <summary>How the garage looks at a car, or at a part of it.</summary>
public sealed class CameraSetup : DataAsset;
