namespace Vantorix.Game;

/// <summary>The sound of a ship's shots.</summary>
/// <param name="MinInterval">
/// Minimum seconds between two sounds, for ships that fire too fast to play one for every shot.
/// </param>
/// <param name="CutsOffLast">Whether each sound cuts off the previous one.</param>
/// <param name="Volume">1, or less for loud shots.</param>
public readonly record struct ShotSound(string Clip, float MinInterval = 0, bool CutsOffLast = false, float Volume = 1);
