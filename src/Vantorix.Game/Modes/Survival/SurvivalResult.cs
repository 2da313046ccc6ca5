using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>Result of a survival race for this player.</summary>
/// <param name="Seconds">Duration of the flight.</param>
/// <param name="Stone">The kind of the evolve stone that was found, or 0 for none.</param>
/// <param name="TrapSenderName">Name of the player whose trap destroyed the ship; empty if it was none.</param>
public sealed record SurvivalResult(
    MatchOutcome Outcome,
    int Place,
    int SquadCount,
    int Wave,
    double Seconds,
    int Gold,
    int Crystals,
    int Stone,
    DefeatReason DefeatReason,
    string TrapSenderName
)
{
    /// <summary>
    /// The terms of a race. They are stored with the stake, in case the race ends while the game is closed.
    /// </summary>
    /// <param name="IsDoubled">Whether a purchased boost doubled the points when the race was about to start.</param>
    /// <param name="SquadCount">Number of squads, and thus the last place. A single player is a squad of one.</param>
    /// <param name="OpponentCount">Number of players in the other squads.</param>
    public sealed record RaceTerms(
        SurvivalRaceKind Kind,
        [property: JsonPropertyName("IsMaster")] bool IsInMasterLeague,
        bool IsDoubled = false,
        [property: JsonPropertyName("Teams")] int SquadCount = 100,
        [property: JsonPropertyName("Rivals")] int OpponentCount = 0
    );

    /// <summary>The result without anything earned.</summary>
    static readonly SurvivalResult None = new(
        MatchOutcome.CalledOff,
        Place: 0,
        SquadCount: 0,
        Wave: 0,
        Seconds: 0,
        Gold: 0,
        Crystals: 0,
        Stone: 0,
        DefeatReason.None,
        TrapSenderName: ""
    );

    // A winner gets 2000, 3000 or 4000 gold.
    const int MinBonus = 2;
    const int MaxBonus = 4;
    const int BonusGoldStep = 1000;

    /// <summary>Match points, set by <see cref="PayOut"/>.</summary>
    public int Points { get; private set; }

    public bool IsWon => Outcome == MatchOutcome.Won;

    /// <summary>Number of players in squads with a worse place.</summary>
    int BeatenPlayerCount { get; init; }

    public static SurvivalResult Create(SurvivalRace race, MatchOutcome outcome, int place, int wave)
    {
        if (outcome == MatchOutcome.CalledOff || race.Me is not { } me)
            return None with { Outcome = outcome };

        (int gold, int crystals) = outcome == MatchOutcome.Won ? PickBonus() : (0, 0);
        SurvivalGifts? gifts = SurvivalGifts.Current;
        return new(
            outcome,
            place,
            race.SquadCount,
            wave,
            BattleManager.HasInstance ? BattleManager.Instance.SecondsPlayed : 0,
            gold + (gifts?.Gold ?? 0),
            crystals + (gifts?.Crystals ?? 0),
            gifts?.FoundStone ?? 0,
            me.DefeatReason,
            me.TrapSenderName
        )
        {
            BeatenPlayerCount = race.State.Racers.Count(racer => race.GetPlace(racer.SquadId) > place),
        };
    }

    static (int Gold, int Crystals) PickBonus() =>
        (
            BonusGoldStep * GameRandom.Range(MinBonus, MaxBonus + 1),
            SurvivalRecords.CanGetCrystals ? GameRandom.Range(1, 3) : 0
        );

    /// <summary>
    /// Books a race that was decided while the game was closed. Gifts found on the way are lost. A winner gets the
    /// first place and its bonus, anybody else the last place.
    /// </summary>
    public static void PayOutMissedRace(RaceTerms race, bool isWon, string token)
    {
        if (!isWon)
        {
            SurvivalResult defeat = None with { Outcome = MatchOutcome.Lost, Place = race.SquadCount };
            defeat.PayOut(race, token);
            return;
        }
        (int gold, int crystals) = PickBonus();
        SurvivalResult victory = None with
        {
            Outcome = MatchOutcome.Won,
            Place = 1,
            Gold = gold,
            Crystals = crystals,
            BeatenPlayerCount = race.OpponentCount,
        };
        victory.PayOut(race, token);
        // List what was just paid, so that the home screen shows it.
        UnclaimedRewards.Add(new RewardList(token).AddGranted(RewardType.Gold, gold));
        if (crystals > 0)
            UnclaimedRewards.Add(new RewardList(token).AddGranted(RewardType.Crystal, crystals));
    }

    /// <summary>Pays the result, and updates everything that depends on it.</summary>
    /// <param name="token">Links the payments in the log. It is the id of the race.</param>
    public void PayOut(RaceTerms race, string token)
    {
        PayItems(token);
        PayPoints(race);
        SurvivalAwards.RecordPlace(race.Kind, Place);
        if (Crystals > 0 && ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogSurvivalBonus(race.Kind, IsWon ? 1 : 0, token);
        CountForQuests(race);
        PointReports.AddReport(token, Points);
        SaveData.Save();
    }

    void PayItems(string token)
    {
        Rewards.Grant(RewardType.Gold, Gold, TransactionSource.PVPSurvival, token);
        Rewards.Grant(RewardType.Crystal, Crystals, TransactionSource.PVPSurvival, token);
        SurvivalRecords.CrystalsToday += Crystals;
        if (Stone == 0)
            return;
        StoneStock.Add(Stone, 1, token, TransactionSource.PVPSurvival);
        SurvivalRecords.StonesToday++;
    }

    void PayPoints(RaceTerms race)
    {
        Points = SurvivalPointCalculator.AwardPoints(race.Kind, Place, Wave, race.IsInMasterLeague, race.IsDoubled);
        DailyMatchRewards.AddPoints(Points);
        ProtectedData.Set(SaveKeys.PvpPoints, ProtectedData.Get(SaveKeys.PvpPoints) + Points);
    }

    void CountForQuests(RaceTerms race)
    {
        QuestManager.Instance.AddDailyQuestProgress(DailyQuest.FlyMatch, 1);
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.FlyMatch, 1);
        DailyGoldTasks.AddBattleGold(GoldTask.Matches, Gold);
        if (Points > 0)
            QuestManager.Instance.AddWeeklyQuestProgress(WeeklyQuest.WinPoints, Points);
        AchievementManager.SurvivalMatchesPlayed++;
        AchievementManager.Save();
        if (Place == 1)
        {
            SurvivalPricing.CountWin();
            AnalyticsManager.Instance.ReportSurvivalWins(SurvivalPricing.WinsToday);
            MissionTrack.AddProgress(MissionTrackKind.Match, 1);
            if (race.IsInMasterLeague)
                SurvivalRecords.MasterLeagueWinsToday++;
        }
        if (MiniEvents.IsRunning(MiniEvent.Matches))
            MatchRecords.AddOpponentsBeatenInSurvival(BeatenPlayerCount);
    }
}
