namespace Vantorix.Game;

/// <summary>
/// Applies the rules of special matches. In the super league all players have every ship, without skins and upgrades.
/// In the weekend's matches, each player flies a random ship.
/// </summary>
public static class MatchLeague
{
    public const int SuperPower = 200_000;

    const int SuperMatchesPerDay = 10;

    /// <summary>Returns the name of a match: its form, and the league if it is not an ordinary match.</summary>
    public static string NameOf(MatchTerms terms)
    {
        string kind = Localize(
            terms.kind == PVPType.PVPArena ? "txt_arena"
            : terms.Form.Team > 1 ? "match_teams"
            : terms.Form.Seats > 2 ? "txt_online_pvp1vs3"
            : "txt_online_pvp1vs1"
        );
        string league =
            terms.IsSuper ? "bet_super"
            : terms.IsDrawn ? "bet_drawn"
            : terms.kind == PVPType.PvP1vs1Champion ? "bet_champion"
            : "";
        return league == "" ? kind : $"{kind} · {Localize(league)}";
    }

    /// <summary>Returns the number under which the day's matches of this kind are counted.</summary>
    static int CounterOf(PVPType kind) =>
        kind switch
        {
            PVPType.PvP1vs3Super => 3,
            PVPType.PvP2vs2Super => 2,
            _ => 1,
        };

    public static bool HasSuperLeft(PVPType kind) =>
        ItemManager.GetRemainSuperLeague(CounterOf(kind)) < SuperMatchesPerDay;

    public static string SuperToday(PVPType kind) =>
        $"{ItemManager.GetRemainSuperLeague(CounterOf(kind))}/{SuperMatchesPerDay}";

    /// <summary>
    /// Selects the skins chosen for matches, and the random ship if there is one. Must run before the other players see
    /// the ship.
    /// </summary>
    public static void SelectShip(MatchTerms terms)
    {
        ItemManager.CheckSkinUsePvP(true);
        if (terms.IsDrawn)
            ItemManager.pvpRandomShip = Rng.Pick([.. BonusController.GetUnlockedShipIndexes(isMatch: true)]);
    }

    /// <summary>
    /// The ship and skin that others see until the battle begins. The battle itself starts with the same ship for
    /// everybody.
    /// </summary>
    public static (int Ship, int Skin) ShownShip
    {
        get
        {
            int ship = ItemManager.IsPVPRandomShip() ? ItemManager.pvpRandomShip + 1 : FavouriteShip.ShownInMatches;
            return (ship, ItemManager.SkinOf(ship));
        }
    }

    /// <summary>Firepower at the start of a battle, with ship 1 or the random ship.</summary>
    public static int StartFirepower =>
        PVPStartHPController.StrengthOf(
            ItemManager.SkinOf(ItemManager.IsPVPRandomShip() ? ItemManager.pvpRandomShip + 1 : 1),
            ItemManager.GetTalentLevel(TalentID.POWER_UP)
        );

    /// <summary>Called before each battle, because the previous one may have changed the skins.</summary>
    public static void Enter(MatchTerms terms)
    {
        ItemManager.CheckSkinUsePvP(true);
        if (!terms.IsSuper)
            return;
        ItemManager.isPvpFullSkill = true;
        ItemManager.DisableSkinSuperLeague();
    }

    /// <summary>
    /// Called when all players have started. A match that is cancelled earlier does not count towards the daily limit.
    /// </summary>
    public static void Count(MatchTerms terms)
    {
        if (terms.IsSuper)
            ItemManager.AddRemainSuperLeague(CounterOf(terms.kind));
    }

    /// <summary>Resets everything, so that the next battle is not affected.</summary>
    public static void Leave()
    {
        ItemManager.CheckResetPVPRandomShip();
        ItemManager.isPvpFullSkill = false;
        ItemManager.CheckSkinUsePvP(false);
    }
}
