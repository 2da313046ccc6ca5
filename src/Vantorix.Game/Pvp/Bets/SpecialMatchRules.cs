namespace Vantorix.Game;

/// <summary>
/// Applies the rules of special matches. In the super league all players have every ship, without skins and upgrades.
/// In the weekend's matches, each player flies a random ship.
/// </summary>
public static class SpecialMatchRules
{
    public const int MinPowerForSuperLeague = 200_000;

    const int SuperLeagueMatchesPerDay = 10;

    /// <summary>Returns the name of a match: its format, and the league if it is not an ordinary match.</summary>
    public static string GetName(MatchTerms terms)
    {
        string format = Localize(GetFormatKey(terms));
        return FindLeagueKey(terms) is { } leagueKey ? $"{format} · {Localize(leagueKey)}" : format;
    }

    static string GetFormatKey(MatchTerms terms)
    {
        if (terms.Kind == MatchKind.Arena)
            return "arena_title";
        if (terms.Format.PlayersPerTeam > 1)
            return "match_teams";
        return terms.Format.PlayerCount > 2 ? "txt_online_pvp1vs3" : "txt_online_pvp1vs1";
    }

    static string? FindLeagueKey(MatchTerms terms)
    {
        if (terms.IsSuperLeague)
            return "match_bet_super";
        if (terms.HasRandomShips)
            return "match_bet_drawn";
        return terms.Kind == MatchKind.PvP1vs1Champion ? "match_bet_champion" : null;
    }

    /// <summary>Returns the number of the counter for today's matches in this super league.</summary>
    static int GetCounterNumber(MatchKind kind) =>
        kind switch
        {
            MatchKind.PvP1vs3Super => 3,
            MatchKind.PvP2vs2Super => 2,
            _ => 1,
        };

    public static bool HasSuperLeagueMatchesLeft(MatchKind kind) =>
        MatchRecords.GetSuperLeagueMatchesToday(GetCounterNumber(kind)) < SuperLeagueMatchesPerDay;

    public static string GetSuperLeagueMatchesTodayText(MatchKind kind) =>
        $"{MatchRecords.GetSuperLeagueMatchesToday(GetCounterNumber(kind))}/{SuperLeagueMatchesPerDay}";

    /// <summary>
    /// Prepares the ship that the other players see in the waiting room: puts on the skins that the player has chosen
    /// for matches, and draws the random ship if the match has one.
    /// </summary>
    public static void SelectShip(MatchTerms terms)
    {
        EquippedLooks.EquipForBattle(isPvp: true);
        if (terms.HasRandomShips)
            MatchRecords.RandomShip = GameRandom.Pick([.. Pickup.GetUnlockedShips(canBorrow: false)]);
    }

    /// <summary>
    /// The ship and skin that others see until the battle begins. The battle itself starts with the same ship for
    /// everybody.
    /// </summary>
    public static (int Ship, int Skin) ShownShip
    {
        get
        {
            int ship = MatchRecords.IsRandomShipMatch() ? MatchRecords.RandomShip : FavouriteShip.ShownInMatches;
            return (ship, BattleSkins.GetSkin(ship));
        }
    }

    /// <summary>Firepower at the start of a battle, with ship 1 or the random ship.</summary>
    public static int StartFirepower
    {
        get
        {
            int ship = MatchRecords.IsRandomShipMatch() ? MatchRecords.RandomShip : 1;
            return EnemyHealthFloor.CalculateFirepower(BattleSkins.GetSkin(ship), TalentLevels.Get(TalentId.PowerUp));
        }
    }

    /// <summary>Prepares the skins and the ships for a battle.</summary>
    public static void ApplyToBattle(MatchTerms terms)
    {
        // Before a rematch, the last battle may have changed the skins that were put on in the waiting room.
        EquippedLooks.EquipForBattle(isPvp: true);
        if (!terms.IsSuperLeague)
            return;
        CurrentBattle.IsSuperLeagueMatch = true;
        EquippedLooks.TakeOffAllSkins();
    }

    /// <summary>
    /// Called when all players have started. A match that is cancelled earlier does not count towards the daily limit.
    /// </summary>
    public static void CountStartedMatch(MatchTerms terms)
    {
        if (terms.IsSuperLeague)
            MatchRecords.CountSuperLeagueMatch(GetCounterNumber(terms.Kind));
    }

    /// <summary>Ends the special rules, so that they do not affect other battles.</summary>
    public static void Reset()
    {
        MatchRecords.ClearRandomShip();
        CurrentBattle.IsSuperLeagueMatch = false;
        EquippedLooks.EquipForBattle(isPvp: false);
    }
}
