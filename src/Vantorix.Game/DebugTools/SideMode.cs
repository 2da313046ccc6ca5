using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The levels of one mode outside the campaign, for benchmarks, tests and a quick look: --scene FlyTerra --level 7.
/// The fleet is that of a player who has just unlocked the level.
/// </summary>
/// <remarks>
/// Not every mode has levels of its own. In the others, each boss, stage, league or card counts as one. They are
/// numbered from 1.
/// </remarks>
/// <param name="GetCampaignLevel">Returns the campaign level of a player who has just unlocked the level.</param>
/// <param name="Choose">Selects the level, as the menus would do.</param>
public sealed record SideMode(
    string Name,
    int LevelCount,
    string Scene,
    Func<int, int> GetCampaignLevel,
    Action<int> Choose
)
{
    const int LastCampaignLevel = GameNumbers.CampaignLevelCount;

    /// <summary>How many campaign levels a player wins while he passes one stage of another mode.</summary>
    const int CampaignLevelsPerStage = 8;

    // A typical player tries the levels of an event at campaign levels 16, 20, 24 and so on.
    const int CampaignLevelBeforeEvent = 12;
    const int CampaignLevelsPerEventLevel = 4;

    /// <summary>Campaign level of a typical player in each tournament league.</summary>
    static readonly int[] LeagueLevels = [40, 120, LastCampaignLevel, LastCampaignLevel, LastCampaignLevel];

    /// <summary>Campaign levels that players win before they try each difficulty of the daily challenge.</summary>
    static readonly int[] LevelsUntilDifficulty = [0, 12, 28];

    /// <summary>Whether the battle has no last wave, but continues until the ship is lost or time is up.</summary>
    public bool IsEndless { get; private init; }

    public static readonly SideMode[] All =
    [
        .. Planet.All.Select(static planet => new SideMode(
            planet.Mode.ToString(),
            Planet.LevelCount,
            planet.Mode.ToString(),
            GetCampaignLevel: level => planet.UnlockLevel + level,
            Choose: level =>
            {
                ProtectedData.Set(SaveKeys.PlanetLevel, Planet.LevelCount * (planet.Number - 1) + level);
                new PlanetBattle(planet, level).SetUpBattle();
            }
        )),
        .. Enum.GetValues<MissionKind>()
            .Select(static kind => new SideMode(
                kind + "Missions",
                Mission.ShipCount * GetStepCount(kind),
                BattleMode.Missions.Scene,
                GetCampaignLevel: level => GetMission(kind, level).UnlockLevel,
                Choose: level => PrepareMission(kind, level).SetUpBattle()
            )),
        new(
            "Daily",
            ChallengeCards.Length,
            BattleMode.Challenge.Scene,
            GetCampaignLevel: static card => ChallengeCards[card - 1].CampaignLevel,
            Choose: static card => ChooseChallenge(ChallengeCards[card - 1])
        ),
        new(
            "SmallBosses",
            MiniBossStages.StageCount,
            BattleMode.MiniBosses.Scene,
            GetCampaignLevel: static stage => MiniBossStages.UnlockLevel + CampaignLevelsPerStage * (stage - 1),
            Choose: static stage =>
            {
                ProtectedData.Set(SaveKeys.MiniBossStage, stage - 1);
                CurrentBattle.MiniBossStage = stage;
            }
        ),
        .. Enumerable
            .Range(Difficulties.Normal, Difficulties.Count)
            .Select(static difficulty => new SideMode(
                "Bosses" + difficulty,
                GameNumbers.BossCount,
                BattleMode.BossCampaign.Scene,
                GetCampaignLevel: boss => BossRecord.LevelsPerBoss * (boss + difficulty - 1),
                Choose: boss =>
                {
                    CurrentBattle.Level = BossRecord.LevelsPerBoss * boss;
                    CurrentBattle.BossDifficulty = difficulty;
                }
            )),
        new(
            "Guardian",
            GuardianLevels.LevelCount,
            BattleMode.Guardian.Scene,
            GetCampaignLevel: GuardianLevels.GetEquivalentCampaignLevel,
            Choose: static level => GuardianLevels.CurrentLevel = level
        ),
        new(
            "Event",
            EventProgress.LevelCount,
            "EventBattle",
            GetCampaignLevel: static level => CampaignLevelBeforeEvent + CampaignLevelsPerEventLevel * level,
            Choose: static level => CurrentBattle.Level = level
        ),
        new(
            "Endless",
            EndlessStage.All.Length,
            BattleMode.Endless.Scene,
            GetCampaignLevel: static stage =>
                Math.Min(LastCampaignLevel, EndlessStage.Get(stage).MaxLevel + CampaignLevelsPerStage),
            Choose: static stage => SaveData.SetInt(EndlessProgress.StageNumberKey, stage)
        )
        {
            IsEndless = true,
        },
        new(
            "Tournament",
            CurrentTournament.LeagueCount,
            "TournamentBattle",
            GetCampaignLevel: static league => LeagueLevels[league - 1],
            Choose: static league => VeteranFleet.UpgradeToPower(CombatPowerCalculator.GetLowestPower(league))
        )
        {
            IsEndless = true,
        },
        new(
            "Hell",
            HellLevels.LevelCount,
            BattleMode.Hell.Scene,
            GetCampaignLevel: HellLevels.GetEquivalentCampaignLevel,
            Choose: static level => new HellBattle(level).SetUpBattle()
        ),
    ];

    /// <param name="CampaignLevel">Level of the players who would try it.</param>
    sealed record ChallengeCard(ChallengePrize Prize, int Difficulty, int CampaignLevel);

    /// <summary>The cards of the daily challenge. Each difficulty of a card counts as a level here.</summary>
    static ChallengeCard[] ChallengeCards =>
        [
            .. from card in DailyChallenge.All
            from difficulty in Enumerable.Range(Difficulties.Normal, card.HasDifficulties ? Difficulties.Count : 1)
            select new ChallengeCard(card.Prize, difficulty, card.TypicalLevel + LevelsUntilDifficulty[difficulty - 1]),
        ];

    public static SideMode FindByName(string name) =>
        Array.Find(All, mode => mode.Name == name)
        ?? throw new ArgumentException(
            $"Unknown mode \"{name}\". Choose one of: {string.Join(", ", All.Select(static mode => mode.Name))}"
        );

    public static void Register()
    {
        // Wait until this scene is loaded, because a mission ends with any scene that is not its own.
        foreach (SideMode mode in All)
            Scenes.Register("Fly" + mode.Name, () => World.RunOnMainThread(() => mode.StartLevel(ReadLevelOption())));
    }

    /// <summary>Returns the number given with --level, or 1.</summary>
    static int ReadLevelOption() =>
        GameStart.Options.TryGetValue("level", out string? level) ? int.Parse(level, CultureInfo.InvariantCulture) : 1;

    /// <summary>Whether the battle has a ship and either waves or a boss.</summary>
    public static bool HasBattleBegun =>
        PlayerShip.HasInstance && (LevelManager.HasInstance || BossController.AllBosses.Count > 0);

    /// <param name="levelsAhead">Number of campaign levels that the player has won since unlocking this one.</param>
    public void StartLevel(int level, int levelsAhead = 0)
    {
        TypicalPlayers.SetUpPlayer(Math.Min(LastCampaignLevel, GetCampaignLevel(level) + levelsAhead));
        Choose(level);
        Scenes.Load(Scene);
    }

    static int GetStepCount(MissionKind kind) => new Mission(kind, 1).StepCount;

    /// <summary>Returns the mission that a level belongs to. Each step of a mission is a level here.</summary>
    static Mission GetMission(MissionKind kind, int level) => new(kind, 1 + (level - 1) / GetStepCount(kind));

    /// <summary>Unlocks what the mission needs and selects its step.</summary>
    static MissionBattle PrepareMission(MissionKind kind, int level)
    {
        Mission mission = GetMission(kind, level);
        if (!Ships.IsOwned(mission.Number))
        {
            int weakestPower = Enumerable.Range(1, Mission.ShipCount).Where(Ships.IsOwned).Min(Ships.GetPowerLevel);
            ProtectedData.Set(SaveKeys.ShipPowerLevel + mission.Number, weakestPower);
        }
        ProtectedData.Set(Ships.GetOwnedKey(mission.Number), 1);
        for (int skin = 1; skin < Mission.DroneStepCount; skin++)
            ProtectedData.Set($"{SaveKeys.ShipSkinOwned}{mission.Number}{skin}", 1);
        PlayerHangar.SetDroneOwned(mission.Number);
        if (kind == MissionKind.Drone)
            CampaignRecords.SetDroneMissionSteps(mission.Number, (level - 1) % GetStepCount(kind), report: false);
        return new MissionBattle(mission);
    }

    static void ChooseChallenge(ChallengeCard card)
    {
        CurrentChallenge.Prize = card.Prize;
        // The statistics report the prize as the level of the battle.
        CurrentBattle.Level = (int)card.Prize;
        CurrentChallenge.Difficulty = card.Difficulty;
        BattleEquipment.StartShip = DailyChallenge.Of(card.Prize).PickShip();
        CurrentChallenge.GrantedAmount = 0;
        CurrentChallenge.CollectedGold = 0;
        CurrentChallenge.PrizeWave = 0;
    }
}
