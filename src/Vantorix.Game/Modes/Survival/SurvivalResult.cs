namespace Vantorix.Game;

/// <summary>Result of a survival race for this player.</summary>
/// <param name="Seconds">Duration of the flight.</param>
/// <param name="KilledBy">Name of the player whose trap destroyed the ship; empty if it was none.</param>
public sealed record SurvivalResult(
    MatchOutcome Outcome,
    int Place,
    int Of,
    int Wave,
    double Seconds,
    int Gold,
    int Crystals,
    int Stone,
    DeadReason Why,
    string KilledBy
)
{
    /// <summary>
    /// The terms of a race. They are stored with the stake, in case the race ends while the game is closed.
    /// </summary>
    /// <param name="IsDoubled">Whether a purchased boost doubled the points when the race was about to start.</param>
    /// <param name="Teams">Number of teams, and thus the last place. A single player counts as a team.</param>
    /// <param name="Rivals">Number of players in the other teams.</param>
    public sealed record Race(
        PvPSurvivalType Kind,
        bool IsMaster,
        bool IsDoubled = false,
        int Teams = 100,
        int Rivals = 0
    );

    static readonly SurvivalResult None = new(MatchOutcome.CalledOff, 0, 0, 0, 0, 0, 0, 0, DeadReason.NONE, "");

    const int MinBonus = 2;
    const int MaxBonus = 4;
    const int BonusGoldStep = 1000;
    const int MaxCrystals = 10;

    /// <summary>Match points, set by <see cref="PayOut"/>.</summary>
    public int Points { get; private set; }

    public bool IsWon => Outcome == MatchOutcome.Won;

    /// <summary>Number of players in teams with a worse place.</summary>
    int Beaten { get; init; }

    public static SurvivalResult From(SurvivalManager race, MatchOutcome outcome, int place, int wave)
    {
        if (outcome == MatchOutcome.CalledOff || race.Me is not { } me)
            return None with { Outcome = outcome };

        (int gold, int crystals) = outcome == MatchOutcome.Won ? DrawBonus() : (0, 0);
        SurvivalRun? run = SurvivalRun.Current;
        return new(
            outcome,
            place,
            race.TeamCount,
            wave,
            GameManager.hasInstance ? GameManager.Instance.timebonus : 0,
            gold + (run?.Gold ?? 0),
            crystals + (run?.Crystals ?? 0),
            run?.Stone ?? 0,
            me.dRes,
            me.kN
        )
        {
            Beaten = race.Room.users.Count(user => race.PlaceOf(user.tId) > place),
        };
    }

    static (int Gold, int Crystals) DrawBonus() =>
        (
            BonusGoldStep * Rng.Range(MinBonus, MaxBonus + 1),
            ItemManager.GetCrystalDropSurvival() < MaxCrystals ? Rng.Range(1, 3) : 0
        );

    /// <summary>
    /// Books a race that was decided while the game was closed. Gifts found on the way are lost. A winner gets the
    /// first place and its bonus, anybody else the last place.
    /// </summary>
    public static void PayOutMissedRace(Race race, bool isWon, string token)
    {
        if (!isWon)
        {
            SurvivalResult defeat = None with { Outcome = MatchOutcome.Lost, Place = race.Teams };
            defeat.PayOut(race, token);
            return;
        }
        (int gold, int crystals) = DrawBonus();
        SurvivalResult victory = None with
        {
            Outcome = MatchOutcome.Won,
            Place = 1,
            Gold = gold,
            Crystals = crystals,
            Beaten = race.Rivals,
        };
        victory.PayOut(race, token);
        UnclaimedRewards.Add(new RewardList(token).Show(TypeRewardAll.GOLD, gold));
        if (crystals > 0)
            UnclaimedRewards.Add(new RewardList(token).Show(TypeRewardAll.CRYSTAL, crystals));
    }

    /// <summary>Pays the result and updates everything that depends on it, then saves once.</summary>
    public void PayOut(Race race, string token)
    {
        Rewards.Grant(TypeRewardAll.GOLD, Gold, TransactionSource.PVPSurvival, token);
        Rewards.Grant(TypeRewardAll.CRYSTAL, Crystals, TransactionSource.PVPSurvival, token);
        ItemManager.SetCrystalDropSurvival(ItemManager.GetCrystalDropSurvival() + Crystals);
        if (Stone > 0)
        {
            ItemManager.AddEvolveStone(Stone, 1, token, TransactionSource.PVPSurvival);
            ItemManager.AddStoneSurvival();
        }
        Points = SurvivalPVPPointCalculator.GetRankPoint(race.Kind, Place, Wave, race.IsMaster, race.IsDoubled);
        DailyTrack.Count(Points);
        DecodeData.Set(SaveKeys.PVP_POINT, DecodeData.Get(SaveKeys.PVP_POINT) + Points);
        SurvivalAwards.RecordPlace(race.Kind, Place);
        if (Crystals > 0 && UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimBonusPVPSurvival(race.Kind, IsWon ? 1 : 0, token);
        Count(race);
        PointReports.AddReport(token, Points);
        MGEncryptedData.Save(false);
    }

    void Count(Race race)
    {
        const int FirstPlaces = 3;
        NewQuestManager.instance.AddDailyQuestProgress(NewQuestManager.FlyMatch, 1);
        NewbieEventManager.CompleteQuest(NewbieQuest.PVP, 1);
        DailyTaskManager.UpdateData(0, 0, 0, Gold);
        if (Points > 0)
            NewQuestManager.instance.AddWeeklyQuestProgress(NewQuestManager.WinPoints, Points);
        AchievementManager.playPVPSurvival++;
        AchievementManager.UpdateData();
        if (Place == 1)
        {
            SurvivalJoinCost.CountVictory();
            AnalyticsManager.Instance.WinSurvivalCount(SurvivalJoinCost.WonToday);
            OnlineQuestManager.AddProgress(FirstPlaces, 1);
            if (race.IsMaster)
                ItemManager.AddTop1Master();
        }
        if (ItemManager.CheckMiniEvent(MiniEvent.PVP_CHAMPION))
            ItemManager.AddOPDefeatedSurvival(Beaten);
    }
}
