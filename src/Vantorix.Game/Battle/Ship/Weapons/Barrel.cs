using System.Numerics;

namespace Vantorix.Game;

/// <summary>One bullet of a volley: where it leaves the ship, at which angle (left of straight up is positive), how strong, how large.</summary>
readonly record struct Barrel(Vector2 At, float Angle, float Damage = 1, bool Large = false);
