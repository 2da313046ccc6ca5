using System.Numerics;

namespace Vantorix.Game;

/// <summary>A barrel of a weapon. It fires one bullet in each volley.</summary>
/// <param name="Position">Where the bullet starts, relative to the ship.</param>
/// <param name="Angle">Direction of the bullet, in degrees from straight up; positive to the left.</param>
/// <param name="Damage">Damage of the bullet, before all factors and bonuses.</param>
readonly record struct Barrel(Vector2 Position, float Angle, float Damage = 1, bool IsLarge = false);
