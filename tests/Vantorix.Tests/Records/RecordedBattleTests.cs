using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>
/// A bot flies battles of all kinds with the same random numbers each time. What is on the field every ten seconds is
/// compared with a record.
/// </summary>
[Trait("Category", "Recorded")]
[NoExceptions]
public sealed class RecordedBattleTests : IDisposable
{
    public const string Folder = "battles";

    const int Seconds = 90;
    const int SecondsPerLine = 10;
    const int PlayerLevel = 60;

    /// <param name="Join">Adds something to the battle before each line, whose number it gets.</param>
    sealed record Battle(string Name, Action Start, Action<int> Join);

    /// <summary>Together they contain all modes, bosses, special enemies, ships, drones, pilots, items and skills.</summary>
    static IEnumerable<Battle> Battles =>
        [
            .. Enumerable
                .Range(1, GameNumbers.BossCount)
                .Select(static boss => new Battle($"boss {boss}", () => StartBoss(boss), line => AddHelp(boss, line))),
            .. SpecialEnemy.All.Select(
                static (guest, i) =>
                    new Battle($"level {10 * i + 1}", () => StartLevel(i), line => AddGuest(guest, i, line))
            ),
            .. SideMode.All.SelectMany(
                static (mode, i) =>
                    new[] { 1 + i % mode.LevelCount, mode.LevelCount }
                        .Distinct()
                        .Select(level => new Battle(
                            $"{mode.Name} {level}",
                            () => mode.StartLevel(level),
                            line => AddHelp(i + level, line)
                        ))
            ),
            .. BattleMode
                .All.Where(static mode => mode.IsLive || SharedBosses.Contains(mode.Id))
                .Select(
                    static (mode, i) =>
                        new Battle($"online {mode.Scene}", () => StartOnline(mode), line => AddHelp(i, line))
                ),
            .. Enumerable
                .Range(1, UniverseXSkillManager.WeaponNames.Length)
                .Select(static weapon => new Battle(
                    $"roguelite {weapon}",
                    static () => Scenes.Load("UniverseX"),
                    line => Learn(weapon, line)
                )),
        ];

    static readonly BattleModeId[] SharedBosses =
    [
        BattleModeId.ClanBoss,
        BattleModeId.BossWorld,
        BattleModeId.BossRush,
    ];

    public void Dispose()
    {
        RunningMission.End();
        Record.EndGame();
    }

    public static TheoryData<string> Names => [.. Battles.Select(static battle => battle.Name)];

    [SameMathTheory]
    [MemberData(nameof(Names))]
    public void Battle_goes_as_recorded(string name)
    {
        Battle[] battles = [.. Battles];
        int index = Array.FindIndex(battles, battle => battle.Name == name);
        Record record = new(Folder);
        record.Add(name, Fly(battles[index], previous: battles[(index + 1) % battles.Length]));
        record.AssertUnchanged();
    }

    [Fact]
    public void All_records_belong_to_battles()
    {
        Record record = new(Folder);
        if (Record.IsRecording)
            record.Add(SameMathTheoryAttribute.FileName, [SameMathTheoryAttribute.Fingerprint]);
        record.CheckLeftovers([.. Battles.Select(static battle => battle.Name), SameMathTheoryAttribute.FileName]);
        record.AssertUnchanged();
    }

    /// <param name="previous">A battle that the player leaves before. It must not change this one.</param>
    static List<string> Fly(Battle battle, Battle previous)
    {
        Record.BeginGame(PlayerLevel);
        previous.Start();
        TestServer.RunSteadily(SecondsPerLine);
        Battlefield.TotalKills = 0;
        Battlefield.TotalDamage = 0;
        string[] quests = ReadQuests();
        GameRandom.Seed(0);
        battle.Start();
        int[] owned = OwnedItems.Count();
        for (int frame = 0; frame < 600 && !SideMode.HasBattleBegun; frame++)
            TestServer.RunSteadily(Time.FrameSeconds);
        if (BattleMode.Current.IsLive)
            LevelManager.Instance.StartEndless();
        PlayerBot.SetEnabled(true).Skill = BotSkill.Mediocre;
        BotRun run = new GameObject("BotRun").Add<BotRun>();
        run.IsPartOfSession = true;
        List<string> lines = [];
        for (int line = 0; line < Seconds / SecondsPerLine && run.Result == null; line++)
        {
            // A single random number more or less only changes the battle until the next line.
            GameRandom.Seed(line);
            battle.Join(line);
            TestServer.RunSteadily(SecondsPerLine);
            lines.Add(string.Join(Record.Separator, Describe((line + 1) * SecondsPerLine, run)));
        }
        End(run);
        lines.Add(string.Join(Record.Separator, ["Result", ScreenText.DescribePictures(), .. ScreenText.Read()]));
        lines.Add("Gains" + OwnedItems.DescribeChange(owned));
        lines.Add(string.Join(Record.Separator, ["Quests", .. ReadQuests().Except(quests)]));
        return lines;
    }

    /// <summary>Returns the progress of all quests and achievements, such as "Defeat 15 big bosses 1/15".</summary>
    internal static string[] ReadQuests()
    {
        Scenes.Load(HomeEntries.Tasks.Scene);
        TestServer.RunSteadily(1);
        QuestScreen screen = GameObject.FindFirst<QuestScreen>()!;
        return
        [
            .. screen
                .Tabs.SelectMany(tab =>
                {
                    tab.Button.Click();
                    TestServer.RunSteadily(0.1f);
                    return ScreenText.ReadRows(screen.Transform);
                })
                .Select(static row => row.Split(Record.Separator))
                .Where(static values => values.Length > 1 && Regex.IsMatch(values[1], "^[1-9].*/"))
                .Select(static values => $"{values[0]} {values[1]}"),
        ];
    }

    /// <summary>Ends the battle if it is not decided yet, and waits until the result is complete.</summary>
    static void End(BotRun run)
    {
        const int MaxSeconds = 20;
        run.MaxRevives = 0;
        for (int second = 0; second < MaxSeconds && run.Result == null; second++)
        {
            if (!PlayerShip.Instance.IsDead)
                PlayerShip.Instance.Die(false);
            TestServer.RunSteadily(1);
        }
        TestServer.RunSteadily(5);
    }

    static void StartBoss(int boss)
    {
        BoardPilots(boss);
        int item = boss * 2 % ExpertItemRewards.All.Length;
        new DevBattle
        {
            Level = BossRecord.LevelsPerBoss * boss,
            Wave = int.MaxValue,
            Difficulty = 1 + boss % Difficulties.Count,
            Ship = 1 + boss % GameNumbers.ShipCount,
            Power = 1 + boss % WeaponPower.MaxLevel,
            Skin = 1 + boss % ShipSkinController.SkinCount,
            ExpertItems = $"{ExpertItemRewards.All[item]},{ExpertItemRewards.All[item + 1]}",
        }.Start();
    }

    static void StartLevel(int number)
    {
        BoardPilots(number);
        new DevBattle { Level = 10 * number + 1, Ship = 1 + number % GameNumbers.ShipCount }.Start();
    }

    static void StartOnline(BattleMode mode)
    {
        ServerAnnouncements.BossRushSeason = new() { League = 1 };
        BossRushState.ShipNumber = 1;
        BossRushFight.ChooseBoss(level: 9, isFreeReward: false);
        MatchLevelGenerator.Instance.CreateWaves(CombatPowerRange.Range2, mode.Id == BattleModeId.Survival);
        Scenes.Load(mode.Scene);
    }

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
    static void AddHelp(int battle, int line)
    {
        switch (line % 3)
        {
            case 0:
                DronePickup.AddDroneBesideShip(1 + (battle + line) % GameNumbers.DroneCount);
                break;
            case 1:
                Pools
                    .Spawn<Pickup>("Pickup", new Vector2(0, 2))
                    .SetType((battle + 7 * line) % (1 + Pickup.GetTypeForShip(GameNumbers.ShipCount)));
                break;
            case 2 when BattleManager.Instance is { Mode.CanTakeItems: true, Hud: { } hud }:
                ActiveBoosters.HasBomb = ActiveBoosters.HasShield = true;
                hud.RefreshBoosterButtons();
                ((battle + line) % 2 == 0 ? hud.BombButton : hud.ShieldButton)!.Click();
                break;
        }
    }

    /// <summary>Adds a special enemy, later two small bosses, and help in between.</summary>
    static void AddGuest(SpecialEnemy guest, int battle, int line)
    {
        const float Health = 10;
        const int SmallBossCount = 20;
        if (line == 1)
            guest.Spawn(null, Health);
        else if (line is 3 or 6)
            Templates.Create(MiniBossCatalog.GetWavePath(1 + (battle + line / 6 * 10) % SmallBossCount));
        else
            AddHelp(battle, line);
    }

    /// <summary>Raises the weapon and an equal share of all skills by one level.</summary>
    static void Learn(int weapon, int line)
    {
        UniverseXSkillManager skills = UniverseXSkillManager.Instance!;
        int level = Math.Min(1 + line, UniverseXSkill.MaxLevel);
        skills.SetWeapon(weapon, level);
        UniverseXSkill[] others = [.. skills.AllActiveSkills, .. skills.AllPassiveSkills, .. skills.AllUnofferedSkills];
        for (int i = weapon - 1; i < others.Length; i += skills.AllWeapons.Count)
            skills.SetSkillLevel(others[i], level);
    }

    static IEnumerable<string> Describe(int second, BotRun run)
    {
        yield return $"{second} s";
        if (LevelManager.HasInstance)
            yield return $"wave {LevelManager.Instance.WaveNumber}";
        yield return $"{Battlefield.TotalKills} kills";
        yield return string.Create(CultureInfo.InvariantCulture, $"{Battlefield.TotalDamage:0} damage");
        yield return string.Create(
            CultureInfo.InvariantCulture,
            $"{Battlefield.Enemies.Sum(static enemy => enemy.Health):0} health"
        );
        yield return $"{run.DeathCount} deaths";
        if (PlayerShip.HasInstance)
            yield return $"power {PlayerShip.Instance.GetWeaponPower()}";
        Renderer[] pictures =
        [
            .. GameObject.FindAll<Renderer>().Where(static shown => shown is { IsVisible: true, Color.A: > 0 }),
        ];
        IEnumerable<(string Kind, Vector2 Position)> visible = pictures
            .Where(static shown => shown is not ParticleSystem)
            .Select(static shown =>
                (shown.GetInParent<SortingGroup>()?.SortingLayer ?? shown.SortingLayer, shown.Transform.Position)
            )
            .Concat(PatternField.Bullets.ToArray().Select(static bullet => ("Patterns", bullet.Position)));
        foreach (
            IGrouping<string, Vector2> kind in visible
                .GroupBy(static one => one.Kind, static one => one.Position)
                .Where(static kind => kind.Key != "Background")
                .OrderBy(static kind => kind.Key, StringComparer.Ordinal)
        )
        {
            Vector2 middle = new(kind.Average(static place => place.X), kind.Average(static place => place.Y));
            yield return string.Create(
                CultureInfo.InvariantCulture,
                $"{kind.Count()} {kind.Key} at {middle.X:0.0},{middle.Y:0.0}"
            );
        }
        IEnumerable<string> looks = pictures.Select(static shown =>
            $"{(shown as SpriteRenderer)?.Sprite?.Name ?? shown.GameObject.Name} {DescribeColor(shown.Color)}"
        );
        IEnumerable<string> hud = GameObject
            .FindAll<Image>()
            .Where(static image => image.IsActiveAndEnabled)
            .Select(static image => $"{image.Sprite?.Name} {DescribeColor(image.Color)}");
        yield return $"({ScreenText.ComputeChecksum(looks)}, {ScreenText.ComputeChecksum(hud)})";
        // The result gets a line of its own.
        foreach (string row in run.Result == null ? ScreenText.Read() : [])
            yield return row;
    }

    static string DescribeColor(Color color) =>
        $"{GetStep(color.R)} {GetStep(color.G)} {GetStep(color.B)} {GetStep(color.A)}";

    /// <summary>
    /// Reduces a part of a colour to steps of a tenth. Usual values such as 0.7 or 0.25 are not between two steps, because
    /// their last digit depends on how the compiler has optimised the code by then.
    /// </summary>
    static int GetStep(float part) => (int)(part * 10 + 0.37f);
}
