namespace Vantorix.Game;

/// <summary>
/// What some kinds of match do to the ships: in the super league everybody has every ship, without skins and upgrades, and the weekend's
/// matches are flown with a ship that is drawn.
/// </summary>
public static class MatchLeague
{
    public const int SuperPower = 200_000;

    const int SuperADay = 10;

    /// <summary>Who flies against whom, and the league, unless each flies with what he has, for the usual points.</summary>
    public static string NameOf(MatchTerms terms)
    {
        string kind = Say(terms.kind == PVPType.PVPArena ? "txt_arena" : terms.Form.Team > 1 ? "match_teams" : terms.Form.Seats > 2 ? "txt_online_pvp1vs3" : "txt_online_pvp1vs1");
        string league = terms.IsSuper ? "bet_super" : terms.IsDrawn ? "bet_drawn" : terms.kind == PVPType.PvP1vs1Champion ? "bet_champion" : "";
        return league == "" ? kind : $"{kind} · {Say(league)}";
    }

    /// <summary>Under these numbers the day's matches are counted.</summary>
    static int CountOf(PVPType kind) => kind switch { PVPType.PvP1vs3Super => 3, PVPType.PvP2vs2Super => 2, _ => 1 };

    public static bool HasSuperLeft(PVPType kind) => ItemManager.GetRemainSuperLeague(CountOf(kind)) < SuperADay;

    public static string SuperToday(PVPType kind) => $"{ItemManager.GetRemainSuperLeague(CountOf(kind))}/{SuperADay}";

    /// <summary>Before the others see anything of the player: with the looks that he has chosen for matches, and with his lot.</summary>
    public static void Dress(MatchTerms terms)
    {
        ItemManager.CheckSkinUsePvP(true);
        if (terms.IsDrawn)
            ItemManager.pvpRandomShip = Rng.Pick([.. BonusController.GetUnlockedShipIndexes(isMatch: true)]);
    }

    /// <summary>What the others see of his ship until all fly. The first one of a flight is the same for everybody.</summary>
    public static (int Ship, int Skin) Shown
    {
        get
        {
            int ship = ItemManager.IsPVPRandomShip() ? ItemManager.pvpRandomShip + 1 : FavouriteShip.ShownInMatches;
            return (ship, ItemManager.SkinOf(ship));
        }
    }

    /// <summary>How strong he begins a flight: with ship 1, or the one that was drawn.</summary>
    public static int Strength => PVPStartHPController.StrengthOf(ItemManager.SkinOf(ItemManager.IsPVPRandomShip() ? ItemManager.pvpRandomShip + 1 : 1), ItemManager.GetTalentLevel(TalentID.POWER_UP));

    /// <summary>Before each flight: the one before it may have changed the looks.</summary>
    public static void Enter(MatchTerms terms)
    {
        ItemManager.CheckSkinUsePvP(true);
        if (!terms.IsSuper)
            return;
        ItemManager.isPvpFullSkill = true;
        ItemManager.DisableSkinSuperLeague();
    }

    /// <summary>All have taken off. One that is called off before costs no turn.</summary>
    public static void Count(MatchTerms terms)
    {
        if (terms.IsSuper)
            ItemManager.AddRemainSuperLeague(CountOf(terms.kind));
    }

    /// <summary>Nothing of it reaches the next battle.</summary>
    public static void Leave()
    {
        ItemManager.CheckResetPVPRandomShip();
        ItemManager.isPvpFullSkill = false;
        ItemManager.CheckSkinUsePvP(false);
    }
}
