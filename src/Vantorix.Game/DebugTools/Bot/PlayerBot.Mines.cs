/*
 * Each DropMines call lowers the cooldown by the frame time, and drops a mine only once that has
 * run out and the other checks pass.
 */
namespace Vantorix.Game;

// Fights the circle that only mines can hurt: drops one whenever the circle is above the ship.
public sealed partial class PlayerBot
{
    const float MineIntervalSeconds = 0.8f;
    const float MineAimTolerance = 0.4f;

    float mineCooldownSeconds;

    void DropMines()
    {
        mineCooldownSeconds -= Time.Delta;
        if (
            mineCooldownSeconds > 0
            || MineCounter.MinesLeft == 0
            || GameObject.FindFirst<MineGameTarget>() is not { } circle
            || MathF.Abs(circle.Transform.Position.X - ShipPosition.X) > MineAimTolerance
            || GameObject.FindAll<MineGameOrbiter>().Any(orbiter => IsInTheWay(orbiter, circle))
        )
            return;
        // Restarts only on a drop, so after a failed check the next call can drop at once.
        mineCooldownSeconds = MineIntervalSeconds;
        MineCounter.DropMine();
    }

    /// <summary>
    /// The blocked strip is 0.8 to either side of the ship, so an orbiter 0.6 aside and below the
    /// circle prevents the drop.
    /// </summary>
    static bool IsInTheWay(MineGameOrbiter orbiter, MineGameTarget circle) =>
        orbiter.Transform.Position.Y < circle.Transform.Position.Y
        && MathF.Abs(orbiter.Transform.Position.X - ShipPosition.X) < 2 * MineAimTolerance;
}
