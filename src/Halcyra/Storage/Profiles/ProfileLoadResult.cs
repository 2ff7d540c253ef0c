/*
 * Carries the outcome of a load, where Error alone decides success, not Profile or Exception.
 */
namespace Halcyra.Storage;

public enum ProfileLoadError { None, FileNotFound, Deserialization }

public readonly record struct ProfileLoadResult(PlayerProfile? Profile, ProfileLoadError Error = ProfileLoadError.None, Exception? Exception = null)
{
    public bool WasSuccessful => Error == ProfileLoadError.None;
}
