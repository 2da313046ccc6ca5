/*
 * Drops a mine when numBulletCircle is above zero and the circle is within 0.4 units of the ship
 * horizontally, unless an option is in the way.
 */
namespace Vantorix.Game;

// Fights the circle that only mines can hurt: drops one whenever the circle is above the ship.
public sealed partial class MGPlayerAI
{
    const float MineInterval = 0.8f;
    const float MineAimTolerance = 0.4f;

    float mineCooldown;

    void DropMines()
    {
        mineCooldown -= Time.Delta;
        if (
            mineCooldown > 0
            || UIGameplay.instance is not { numBulletCircle: > 0 }
            || GameObject.FindFirst<HeroCircle>() is not { } circle
            || MathF.Abs(circle.Transform.Position.X - ShipPosition.X) > MineAimTolerance
            || GameObject.FindAll<HeroCircleOption>().Any(option => IsInTheWay(option, circle))
        )
            return;
        // Restarts only with a drop, so a refused attempt is repeated at the next call.
        mineCooldown = MineInterval;
        Ship.DropHeroMine();
    }

    /// <summary>
    /// Counts an option below the circle and less than 0.8 units from the ship horizontally.
    /// </summary>
    static bool IsInTheWay(HeroCircleOption option, HeroCircle circle) =>
        option.Transform.Position.Y < circle.Transform.Position.Y
        && MathF.Abs(option.Transform.Position.X - ShipPosition.X) < 2 * MineAimTolerance;
}
