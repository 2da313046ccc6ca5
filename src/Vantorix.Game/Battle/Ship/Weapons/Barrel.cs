using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// One bullet of a volley: its start relative to the ship, its angle (positive is left of straight up), its damage, and
/// whether it is large.
/// </summary>
readonly record struct Barrel(Vector2 Position, float Angle, float Damage = 1, bool IsLarge = false);
