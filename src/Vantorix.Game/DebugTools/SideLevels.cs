using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// All levels outside the campaign, for benchmarks, tests and a quick look: --scene FlyTerra --level 7. The fleet is
/// that of a player who has just unlocked the level.
/// </summary>
/// <param name="Strength">Returns the campaign level of a player who has just unlocked the level.</param>
/// <param name="Choose">Selects the level, as the menus would do.</param>
public sealed record SideLevels(string Name, int Count, string Scene, Func<int, int> Strength, Action<int> Choose)
{
    const int LastCampaignLevel = 180;
    const int LevelsPerStage = 8;

    /// <summary>Campaign level of a typical player in each tournament league.</summary>
    static readonly int[] LevelsOfLeagues = [40, 120, LastCampaignLevel, LastCampaignLevel, LastCampaignLevel];

    /// <summary>Whether the battle has no last wave, but continues until the ship is lost or time is up.</summary>
    public bool IsEndless { get; private init; }

    public static readonly SideLevels[] All =
    [
        .. Planet.All.Select(static planet => new SideLevels(
            planet.Mode.ToString(),
            Planet.Levels,
            planet.Mode.ToString(),
            level => planet.Level + level,
            level =>
            {
                DecodeData.Set(SaveKeys.LEVEL_HERO, Planet.Levels * (planet.Number - 1) + level);
                new PlanetBattle(planet, level).SetUpBattle();
            }
        )),
        .. Enum.GetValues<MissionKind>()
            .Select(static kind => new SideLevels(
                kind + "Missions",
                Mission.ShipCount * StepsOf(kind),
                BattleMode.Missions.Scene,
                flight => MissionOf(kind, flight).Level,
                flight => Own(kind, flight).SetUpBattle()
            )),
        new(
            "Daily",
            Cards.Length,
            BattleMode.Challenge.Scene,
            static card => Cards[card - 1].Strength,
            static card => ChooseChallenge(Cards[card - 1].Kind, Cards[card - 1].Difficulty)
        ),
        new(
            "SmallBosses",
            MiniBossLadder.StageCount,
            BattleMode.MiniBosses.Scene,
            static stage => MiniBossLadder.FirstLevel + LevelsPerStage * (stage - 1),
            static stage =>
            {
                DecodeData.Set(SaveKeys.MINI_BOSS_STAGE, stage - 1);
                ItemManager.stageMiniSelect = stage;
            }
        ),
        .. Enumerable
            .Range(1, BossBook.TierCount)
            .Select(static difficulty => new SideLevels(
                "Bosses" + difficulty,
                GameNumbers.TOTAL_BOSS,
                BattleMode.BossCampaign.Scene,
                boss => BossRecord.LevelsPerBoss * (boss + difficulty - 1),
                boss =>
                {
                    GameManager.levelScene = BossRecord.LevelsPerBoss * boss;
                    GameManager.difficultLevelBoss = difficulty;
                }
            )),
        new(
            "Guardian",
            GuardianManager.Levels,
            BattleMode.Guardian.Scene,
            GuardianManager.EquivalentCampaignLevel,
            GuardianManager.Choose
        ),
        new(
            "Event",
            EventProgress.Levels,
            "LevelEvent",
            static level => 12 + 4 * level,
            static level => GameManager.levelScene = level
        ),
        new(
            "Endless",
            EndlessMilestone.All.Length,
            BattleMode.Endless.Scene,
            static stage => Math.Min(LastCampaignLevel, EndlessMilestone.All[stage - 1].MaxLevel + LevelsPerStage),
            static stage => MGEncryptedData.SetInt(EndlessLevelGenerator.MilestoneKey, stage)
        )
        {
            IsEndless = true,
        },
        new(
            "Tournament",
            TournamentHandler.LeagueCount,
            "GameTournament",
            static league => LevelsOfLeagues[league - 1],
            static league => TypicalPlayers.PlayUntilPower(CombatPowerManager.StartOf(league))
        )
        {
            IsEndless = true,
        },
        new(
            "Hell",
            HellLevels.Levels,
            BattleMode.Hell.Scene,
            HellLevels.EquivalentCampaignLevel,
            static level => new HellBattle(level).SetUpBattle()
        ),
    ];

    /// <summary>
    /// The daily challenges at each difficulty, with the campaign level at which players would try them.
    /// </summary>
    static (TypeChallenge Kind, int Difficulty, int Strength)[] Cards =>
        [
            (TypeChallenge.Gold, 0, 20),
            (TypeChallenge.Gold, 1, 32),
            (TypeChallenge.Gold, 2, 48),
            (TypeChallenge.Crystal, 0, 40),
            (TypeChallenge.Crystal, 1, 52),
            (TypeChallenge.Crystal, 2, 68),
            (TypeChallenge.Ticket, 0, 44),
            (TypeChallenge.Ticket, 1, 56),
            (TypeChallenge.Ticket, 2, 72),
            (TypeChallenge.Stone, 0, 62),
            (TypeChallenge.Piece, 0, 80),
        ];

    public static SideLevels Of(string name) =>
        Array.Find(All, mode => mode.Name == name)
        ?? throw new ArgumentException(
            $"Unknown mode \"{name}\". Choose one of: {string.Join(", ", All.Select(static mode => mode.Name))}"
        );

    public static void Register()
    {
        // Wait until this scene is loaded, because a mission ends with any scene that is not its own.
        foreach (SideLevels mode in All)
            Scenes.Register("Fly" + mode.Name, () => World.RunOnMainThread(() => mode.Begin(LevelOption())));
    }

    /// <summary>Returns the number given with --level, or 1.</summary>
    static int LevelOption() =>
        GameStart.Options.TryGetValue("level", out string? level) ? int.Parse(level, CultureInfo.InvariantCulture) : 1;

    /// <summary>Whether the battle has a ship and either waves or a boss.</summary>
    public static bool HasBegun =>
        Player.instanceExists && (LevelManager.instanceExists || MGBossController.instances.Count > 0);

    /// <param name="ahead">Number of campaign levels that the player has won since unlocking this one.</param>
    public void Begin(int level, int ahead = 0)
    {
        TypicalPlayers.SetUpPlayer(Math.Min(LastCampaignLevel, Strength(level) + ahead));
        Choose(level);
        Scenes.Load(Scene);
    }

    static int StepsOf(MissionKind kind) => new Mission(kind, 1).StepCount;

    static Mission MissionOf(MissionKind kind, int flight) => new(kind, 1 + (flight - 1) / StepsOf(kind));

    /// <summary>Unlocks what the mission needs and selects the step. Each step of a mission is one flight.</summary>
    static MissionBattle Own(MissionKind kind, int flight)
    {
        Mission mission = MissionOf(kind, flight);
        if (!Ships.IsOwned(mission.Number))
        {
            int weakestPower = Enumerable.Range(1, Mission.ShipCount).Where(Ships.IsOwned).Min(Ships.Power);
            DecodeData.Set(SaveKeys.POWER_UP_SHIP2 + mission.Number, weakestPower);
        }
        DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(mission.Number), 1);
        for (int skin = 1; skin < Mission.DroneStepCount; skin++)
            DecodeData.Set($"{SaveKeys.SKIN}{mission.Number}{skin}", 1);
        ItemManager.SetMiniShip(mission.Number);
        if (kind == MissionKind.Drone)
            ItemManager.SetPassDroneSpecial(mission.Number, (flight - 1) % StepsOf(kind), false);
        return new MissionBattle(mission);
    }

    static void ChooseChallenge(TypeChallenge kind, int difficulty)
    {
        ItemManager.typeChallenge = kind;
        GameManager.levelScene = (int)kind;
        ItemManager.ChallengeDifficulty = difficulty;
        ItemManager.startShip = DailyChallenge.Of(kind).DrawShip() - 1;
        ItemManager.totalReward = 0;
        ItemManager.totalRewardGold = 0;
        ItemManager.totalRewardStone.Clear();
        ItemManager.listLuckyWave.Clear();
    }
}
