using System.Numerics;

namespace Vantorix.Game;

/// <summary>One bullet of a volley.</summary>
/// <param name="Position">Its start, relative to the ship.</param>
/// <param name="Angle">Degrees from straight up; positive to the left.</param>
readonly record struct Barrel(Vector2 Position, float Angle, float Damage = 1, bool IsLarge = false);
