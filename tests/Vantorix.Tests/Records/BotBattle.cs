/*
 * Builds a list of repeatable battles and flies them with a bot, in parts of ten seconds. A caller
 * starts a battle, then the bot, and then flies the parts by rising index. The random numbers are
 * seeded at the start and again before each part, so both the battle and what joins it are the
 * same in each run. The index of a battle also selects its ship, pilots and helpers by remainders,
 * which spreads the game's content over the list.
 */
namespace Vantorix.Tests;

/// <summary>A battle that a bot flies with the same random numbers each time.</summary>
/// <param name="Join">Adds something to the battle at the beginning of each part, whose index it gets.</param>
sealed record BotBattle(string Name, Action Open, Action<int> Join)
{
    public const int SecondsPerPart = 10;

    /// <summary>Together they contain all modes, bosses, special enemies, ships, drones, pilots, items and skills.</summary>
    public static IEnumerable<BotBattle> All =>
        [
            .. Enumerable
                .Range(1, GameNumbers.BossCount)
                .Select(static boss => new BotBattle(
                    $"boss {boss}",
                    () => StartBoss(boss),
                    part => AddHelp(boss, part)
                )),
            .. SpecialEnemy.All.Select(
                static (guest, i) =>
                    new BotBattle($"level {10 * i + 1}", () => StartLevel(i), part => AddGuest(guest, i, part))
            ),
            .. SideMode.All.SelectMany(
                static (mode, i) =>
                    new[] { 1 + i % mode.LevelCount, mode.LevelCount }
                        .Distinct()
                        .Select(level => new BotBattle(
                            $"{mode.Name} {level}",
                            () => mode.StartLevel(level),
                            part => AddHelp(i + level, part)
                        ))
            ),
            .. BattleMode
                .All.Where(static mode => mode.IsLive || SharedBosses.Contains(mode.Id))
                .Select(
                    static (mode, i) =>
                        new BotBattle($"online {mode.Scene}", () => StartOnline(mode), part => AddHelp(i, part))
                ),
            .. Enumerable
                .Range(1, UniverseXSkillManager.WeaponNames.Length)
                .Select(static weapon => new BotBattle(
                    $"roguelite {weapon}",
                    static () => Scenes.Load("UniverseX"),
                    part => RaiseSkills(weapon, part)
                )),
        ];

    /// <summary>
    /// These modes are in the list of battles even if they are not live.
    /// </summary>
    static readonly BattleModeId[] SharedBosses =
    [
        BattleModeId.ClanBoss,
        BattleModeId.BossWorld,
        BattleModeId.BossRush,
    ];

    /// <summary>
    /// The seed comes before the opening, so that random choices made while the battle loads are
    /// repeatable too.
    /// </summary>
    public void Start()
    {
        GameRandom.Seed(0);
        Open();
    }

    /// <summary>Waits until the battle has begun, and lets a bot fly.</summary>
    public static BotRun StartBot()
    {
        // Waits for at most 600 frames, and then goes on even if the battle has not begun.
        for (int frame = 0; frame < 600 && !SideMode.HasBattleBegun; frame++)
            TestServer.RunSteadily(Time.FrameSeconds);
        if (BattleMode.Current.IsLive)
            LevelManager.Instance.StartEndless();
        PlayerBot.SetEnabled(true).Skill = BotSkill.Mediocre;
        BotRun run = new GameObject("BotRun").Add<BotRun>();
        run.IsPartOfSession = true;
        return run;
    }

    public void FlyPart(int index)
    {
        // A single random number more or less only changes the battle until the next part.
        GameRandom.Seed(index);
        // Joining comes after the seed, so the random numbers that it uses are the same each time,
        // and before the run, so the newcomer is there for the whole part.
        Join(index);
        TestServer.RunSteadily(SecondsPerPart);
    }

    /// <summary>
    /// Remainders keep each choice within its range for any number of bosses. Items are taken in
    /// neighbouring pairs: boss 1 gets indexes 2 and 3, boss 2 gets 4 and 5, wrapping at the end of
    /// the list.
    /// </summary>
    static void StartBoss(int boss)
    {
        BoardPilots(boss);
        ExpertItemId[] items = ExpertItemRewards.All;
        new DevBattle
        {
            Level = BossRecord.LevelsPerBoss * boss,
            Wave = int.MaxValue,
            Difficulty = 1 + boss % Difficulties.Count,
            Ship = 1 + boss % GameNumbers.ShipCount,
            Power = 1 + boss % WeaponPower.MaxLevel,
            Skin = 1 + boss % ShipSkinController.SkinCount,
            ExpertItems = $"{items[boss * 2 % items.Length]},{items[(boss * 2 + 1) % items.Length]}",
        }.Start();
    }

    /// <summary>
    /// The number counts from 0, so 0 starts level 1 and 2 starts level 21. The name of the battle
    /// repeats this formula, so change both together.
    /// </summary>
    static void StartLevel(int number)
    {
        BoardPilots(number);
        new DevBattle { Level = 10 * number + 1, Ship = 1 + number % GameNumbers.ShipCount }.Start();
    }

    /// <summary>
    /// The season, the boss and the waves are prepared for any mode, whether it uses them or not.
    /// This happens before the scene is loaded, so that the scene finds them.
    /// </summary>
    static void StartOnline(BattleMode mode)
    {
        ServerAnnouncements.BossRushSeason = new() { League = 1 };
        BossRushState.ShipNumber = 1;
        BossRushFight.ChooseBoss(level: 9, isFreeReward: false);
        MatchLevelGenerator.Instance.CreateWaves(CombatPowerRange.Range2, mode.Id == BattleModeId.Survival);
        Scenes.Load(mode.Scene);
    }

    /// <summary>
    /// The pilots are unlocked and owned before they get their seats. A squad needs at least three
    /// members, or the indexes below fail. Number 5 gives shield type 2 and bomb type 1.
    /// </summary>
    static void BoardPilots(int number)
    {
        PilotBook.Squad squad = PilotBook.Squads[number % PilotBook.Squads.Count];
        PilotManager.SetSquadUnlocked((int)squad.Id, true);
        foreach (int pilot in squad.Members)
            PilotManager.SetOwned(pilot, isOwned: true, PilotSource.None, null);
        PilotManager.SetCaptain(squad.Members[0]);
        PilotManager.SetCoPilot(1, squad.Members[1]);
        PilotManager.SetCoPilot(2, squad.Members[2]);
        ActiveBoosters.ShieldType = number % 3;
        ActiveBoosters.BombType = number % 2;
        BattleEquipment.IsCaptainActive = BattleEquipment.IsCoPilot1Active = BattleEquipment.IsCoPilot2Active = true;
    }

    /// <summary>Adds a drone, a pickup, or a bomb or shield in turn, and others in each battle.</summary>
    static void AddHelp(int battle, int part)
    {
        switch (part % 3)
        {
            case 0:
                DronePickup.AddDroneBesideShip(1 + (battle + part) % GameNumbers.DroneCount);
                break;
            case 1:
                // Types run from 0 to that of the last ship, hence the added 1 in the divisor.
                // Battle 2 in part 4 gives 30 before the remainder.
                Pools
                    .Spawn<Pickup>("Pickup", new Vector2(0, 2))
                    .SetType((battle + 7 * part) % (1 + Pickup.GetTypeForShip(GameNumbers.ShipCount)));
                break;
            // If the mode takes no items or there is no battle or display, this part adds nothing.
            // Otherwise both items are made available, but only one is used. These parts are three
            // apart, so the sum changes between odd and even: battle 1 uses the shield in part 2
            // and the bomb in part 5.
            case 2 when BattleManager.Instance is { Mode.CanTakeItems: true, Hud: { } hud }:
                ActiveBoosters.HasBomb = ActiveBoosters.HasShield = true;
                hud.RefreshBoosterButtons();
                ((battle + part) % 2 == 0 ? hud.BombButton : hud.ShieldButton)!.Click();
                break;
        }
    }

    /// <summary>Adds a special enemy twice, two small bosses, and help in between.</summary>
    static void AddGuest(SpecialEnemy guest, int battle, int part)
    {
        const float Health = 10;
        const int SmallBossCount = 20;
        // The whole-number division is 0 in part 3 and 1 in part 6, which moves the second small
        // boss ten places on. Battle 2 meets numbers 3 and 13, and battle 10 meets 11 and, after
        // wrapping, 1.
        if (part is 1 or 4)
            guest.Spawn(null, Health);
        else if (part is 3 or 6)
            Templates.Create(MiniBossCatalog.GetWavePath(1 + (battle + part / 6 * 10) % SmallBossCount));
        else
            AddHelp(battle, part);
    }

    /// <summary>Raises the weapon and an equal share of all skills by one level.</summary>
    static void RaiseSkills(int weapon, int part)
    {
        UniverseXSkillManager skills = UniverseXSkillManager.Instance!;
        int level = Math.Min(1 + part, UniverseXSkill.MaxLevel);
        skills.SetWeapon(weapon, level);
        UniverseXSkill[] others = [.. skills.AllActiveSkills, .. skills.AllPassiveSkills, .. skills.AllUnofferedSkills];
        // Each weapon starts at its own place and takes steps as long as the number of weapons.
        // With eight weapons, weapon 2 would raise indexes 1, 9, 17 and so on. Together the
        // battles reach all skills only if there is one battle for each weapon, and the list must
        // keep its order so that each part raises the same skills.
        for (int i = weapon - 1; i < others.Length; i += skills.AllWeapons.Count)
            skills.SetSkillLevel(others[i], level);
    }
}
