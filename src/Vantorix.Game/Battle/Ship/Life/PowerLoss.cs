namespace Vantorix.Game;

/// <summary>
/// How far the weapon's power level drops when the ship loses a life. An expert item and the tech tree can prevent
/// that.
/// </summary>
public sealed class PowerLoss(PlayerShip ship)
{
    /// <summary>Losing a life does not reduce the power level below this value, unless it was lower already.</summary>
    public int MinPower;

    /// <summary>Halves the power level, unless something prevents it.</summary>
    /// <param name="hasMinimum">Whether <see cref="MinPower"/> applies.</param>
    internal void Apply(bool hasMinimum)
    {
        int level = ship.Controller.Power.Level;
        bool isPrevented = RollPowerSaver() || RollTechPrevention();
        if (!isPrevented)
            ship.Controller.Power.LowerAfterDeath(hasMinimum ? HalveToMinimum(level) : Halve(level));
        ship.Controller.Weapons.Current.ResizeLasers();
        PowerDisplay.Refresh();
    }

    /// <summary>
    /// Returns half of a power level, but at least <see cref="MinPower"/> if the level was higher than that.
    /// </summary>
    int HalveToMinimum(int level)
    {
        int halved = Halve(level);
        bool isBelowMinimum = halved < MinPower && MinPower < level;
        return isBelowMinimum ? MinPower : halved;
    }

    /// <summary>
    /// Halves the number of icons in the display, which is one more than the power level. At level 10, there are 11
    /// icons. 5 of them remain, so the new level is 4.
    /// </summary>
    static int Halve(int level) => Math.Clamp((level + 1) / 2 - 1, 0, Math.Max(0, level));

    /// <summary>Returns whether the expert item "Power Saver" works this time. If so, its icon appears.</summary>
    bool RollPowerSaver()
    {
        BattleManager battle = BattleManager.Instance;
        if (!battle.Stats.NoPowerLossChance.RollChance(factor: 1))
            return false;
        battle.ExpertItems.ShowIcon(ship.Transform.Position, ExpertItemId.PowerSaver, scale: 1, icon: null);
        return true;
    }

    /// <summary>Returns whether the tech tree's chance prevents a power loss.</summary>
    static bool RollTechPrevention() => GameRandom.Range(0f, 100) < TechProgress.GetStrength(TechId.LastingAttack);

    /// <summary>
    /// Called after a revive, which costs no power. Power Saver therefore raises the power level instead of saving it.
    /// </summary>
    internal void GainSavedPower()
    {
        if (RollPowerSaver())
            ship.Controller.Power.Raise(1);
    }
}
