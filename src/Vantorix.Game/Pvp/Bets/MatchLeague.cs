namespace Vantorix.Game;

/// <summary>
/// What some kinds of match do to the ships: in the super league everybody has every ship, without skins and upgrades, and the weekend's
/// matches are flown with a ship that is drawn.
/// </summary>
public static class MatchLeague
{
    public const int SuperPower = 200_000;

    const int SuperADay = 10;

    /// <summary>Under these numbers the day's matches are counted.</summary>
    static int CountOf(PVPType kind) => kind switch { PVPType.PvP1vs3Super => 3, PVPType.PvP2vs2Super => 2, _ => 1 };

    public static bool HasSuperLeft(PVPType kind) => ItemManager.GetRemainSuperLeague(CountOf(kind)) < SuperADay;

    static bool IsDrawn(PVPType kind) => kind is PVPType.PVP1vs1Random or PVPType.PVP1vs3Random;

    public static void Enter(MatchTerms terms)
    {
        Leave();
        if (terms.IsSuper)
        {
            ItemManager.isPvpFullSkill = true;
            ItemManager.SetRemainSuperLeague(CountOf(terms.kind), 1);
            ItemManager.DisableSkinSuperLeague();
        }
        else if (IsDrawn(terms.kind))
        {
            ItemManager.pvpRandomShip = Rng.Pick([.. BonusController.GetUnlockedShipIndexes()]);
        }
    }

    /// <summary>Nothing of it reaches the next battle.</summary>
    public static void Leave()
    {
        ItemManager.CheckResetPVPRandomShip();
        if (!ItemManager.isPvpFullSkill)
            return;
        ItemManager.isPvpFullSkill = false;
        ItemManager.EnableSkinSuperLeague();
        ItemManager.UpdateDroneSkin();
    }
}
