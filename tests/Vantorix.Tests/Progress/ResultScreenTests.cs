/*
 * Plays battles in many modes and checks that the amounts on the result screen equal the change in
 * what the player owns. A test starts a battle through Begin, keeps a snapshot from Owned, flies
 * with Fly and ends the battle, by Lose or LoseShip if need be. Compare then sets the change since
 * the snapshot against the numbers that ShownRewards reads from the visible icons, and returns an
 * empty text if they agree. Snapshots are matched to Goods by position, and icons to reward types
 * through RewardsByIcon. Online matches and survival races run against a TestServer, whose state
 * decides when the result is ready.
 */
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>
/// The result screen must show exactly what a battle has brought: the icon of each item with its amount, no more and no
/// less.
/// </summary>
[Trait("Category", "Slow")]
public sealed class ResultScreenTests : GameTest
{
    /// <summary>
    /// Campaign level of the player in the special scenes, matches and races.
    /// </summary>
    const int AdvancedLevel = 60;
    const int MaxSeconds = 240;
    const int LuckyPrizes = 30;

    /// <summary>
    /// The profile starts with this fixed time, so that rewards which depend on the day do not vary
    /// between runs.
    /// </summary>
    static readonly DateTime Noon = new(2027, 6, 24, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Everything that comes in amounts. Energy is excluded, because battles cost it.</summary>
    static readonly RewardType[] Goods =
    [
        .. Enum.GetValues<RewardType>()
            .Where(static id =>
                !Rewards.IsUnlockable(id)
                && Rewards.FindIcon(id) != null
                && id is not (RewardType.Energy or RewardType.BossRushPoint)
            ),
    ];

    /// <summary>Two ids share the icon of the bomb.</summary>
    static readonly Dictionary<Sprite, RewardType> RewardsByIcon = Goods
        .DistinctBy(Rewards.FindIcon)
        .ToDictionary(static id => Rewards.FindIcon(id)!);

    /// <summary>
    /// Names the battles for the error report and delays their start until Begin has made a new
    /// profile. The remainder keeps a level between 1 and LevelCount: with i = 3 and 10 levels, 21
    /// % 10 is 1, so level 2 starts.
    /// </summary>
    static readonly Dictionary<string, Action> Battles = new([
        // Rewards depend on the level, so each row uses another one.
        .. SideMode.All.Select(
            static (row, i) => KeyValuePair.Create(row.Name, (Action)(() => row.StartLevel(1 + 7 * i % row.LevelCount)))
        ),
        .. new[] { 9, 20, 24, 61 }.Select(static level =>
            KeyValuePair.Create($"level {level}", (Action)(() => Enter("Campaign", level)))
        ),
        .. new[] { "BossRush", "UniverseX", "ClanBossBattle", "WorldBossBattle" }.Select(static scene =>
            KeyValuePair.Create(scene, (Action)(() => Enter(scene, AdvancedLevel)))
        ),
    ]);

    /// <summary>
    /// The scene is loaded by its name alone and gets its level from shared state, so that state
    /// must be set before the load.
    /// </summary>
    static void Enter(string scene, int level)
    {
        TypicalPlayers.SetUpPlayer(level);
        CurrentBattle.Level = level;
        CurrentBattle.CampaignDifficulty = Difficulties.Normal;
        BossRushState.Level = 1;
        Scenes.Load(scene);
    }

    /// <summary>These last until the ship is lost.</summary>
    static readonly string[] EndlessModes = ["Endless", "Tournament", "UniverseX"];

    /// <summary>
    /// Collects the mismatches instead of stopping at the first one, so that a single slow run
    /// reports the broken battles together.
    /// </summary>
    [Fact]
    public void Result_of_a_battle_shows_everything_that_it_has_brought()
    {
        List<string> wrong = [];
        foreach ((string name, Action begin) in Battles)
        {
            foreach (bool isWon in (bool[])[true, false])
            {
                Begin(begin);
                // Taken after the start, so whatever the profile set-up or the entry changes does
                // not count as brought by the battle.
                int[] before = Owned;
                Fly(isWon ? MaxSeconds : 20);
                // Endless modes have no victory to reach, so for them a long flight that ends in a
                // loss is enough.
                if (isWon && !EndlessModes.Contains(name) && BattleManager.Instance.Outcome != BattleOutcome.Won)
                    wrong.Add($"{name} cannot be won");
                // A short flight, or an endless mode, usually leaves the battle running, and the
                // result appears only after its end.
                if (!IsOver)
                    Lose();
                string told = Compare(before);
                if (told != "")
                    wrong.Add($"{name}, {(isWon ? "won" : "lost")}: {told}");
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>Items of all kinds are still falling when the match ends.</summary>
    [Theory]
    [InlineData(MatchKind.PvP1vs1, "", 5000, StakeCurrency.Gold, true)]
    [InlineData(MatchKind.PvP1vs1, "", 5000, StakeCurrency.Gold, false)]
    [InlineData(MatchKind.PvP1vs1, "", 3, StakeCurrency.Crystal, true)]
    [InlineData(MatchKind.PvP1vs3, "", 5000, StakeCurrency.Gold, true)]
    [InlineData(MatchKind.PvP2vs2, "", 5000, StakeCurrency.Gold, true)]
    [InlineData(MatchKind.Arena, "", 0, StakeCurrency.Gold, true)]
    [InlineData(MatchKind.PvP1vs1, "4711", 0, StakeCurrency.Gold, true)]
    [InlineData(MatchKind.PvP1vs1, "4711", 3, StakeCurrency.Crystal, false)]
    public void Result_of_a_match_shows_everything_that_it_has_brought(
        MatchKind kind,
        string code,
        int bet,
        StakeCurrency currency,
        bool isWon
    )
    {
        MatchTerms terms = new(kind, bet, currency, code);
        using TestServer server = new(matchPace: 2);
        int[] before = [];
        Begin(() =>
        {
            server.Connect();
            TypicalPlayers.SetUpPlayer(AdvancedLevel);
            MatchRecords.ExtendWinStreak();
            // Taken after the set-up but before joining, so a stake that is paid on the way counts
            // as a negative amount.
            before = Owned;
            if (code == "")
                MatchFlow.SearchOpponents(terms);
            else
                MatchFlow.OpenRoom(terms);
        });
        // The player takes one of the seats, so a format with 4 players needs pilot-2, pilot-3 and
        // pilot-4.
        string[] players =
        [
            .. Enumerable.Range(2, terms.Format.PlayerCount - 1).Select(static seat => $"pilot-{seat}"),
        ];
        TestClient[] others = server.StartMatch(players);
        Fly(isWon ? 10 : 1);
        // Done right before the end, so that prizes are still uncollected when the outcome is
        // decided.
        ScatterPrizes();
        if (isWon)
        {
            // The match is won because no opponent remains.
            Array.ForEach(others, static other => other.LeaveRoom());
        }
        else
        {
            // The others stay and report progress under the id of this very match before the own
            // ship is lost, which makes it a defeat.
            MatchProgress ahead = new(1, MatchFlow.Current!.State.Id, 2, 0, 0, 3);
            Array.ForEach(others, other => other.SetOwnValue(MatchProgress.Key, ahead));
            LoseShip();
        }
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
        // The outcome is compared too, since equal amounts would prove little if the match had
        // ended the other way.
        Assert.Equal((isWon ? MatchOutcome.Won : MatchOutcome.Lost, ""), (MatchFlow.Current!.Outcome, Compare(before)));
    }

    [Fact]
    public void Result_of_a_survival_race_shows_everything_that_it_has_brought()
    {
        using TestServer server = new(matchPace: 10);
        int[] before = [];
        Begin(() =>
        {
            server.Connect();
            TypicalPlayers.SetUpPlayer(AdvancedLevel);
            before = Owned;
            SurvivalRace.Join(SurvivalRaceKind.Survival30, SurvivalPrice.Free);
        });
        // Joining only enters the race. Fly needs a running battle, so the test waits until the
        // flight has begun.
        TestServer.RunUntil(static () => SurvivalRace.Current is { IsFlying: true });
        Fly(20);
        LoseShip();
        TestServer.RunUntil(static () => SurvivalRace.Current is { Result: not null });
        Assert.Equal("", Compare(before));
    }

    /// <summary>
    /// Makes each battle independent of the one before: new profile, fixed time, fixed random seed
    /// and running events. The given action comes after these, because it sets up the player in the
    /// new profile. Three more seconds let the scene start.
    /// </summary>
    static void Begin(Action begin)
    {
        TestProfile.Begin(static () => Noon);
        GameRandom.Seed(1);
        // The end time is given in Unix milliseconds, three days after the fixed time, so the
        // event is still running during the battle.
        long end = new DateTimeOffset(Noon.AddDays(3)).ToUnixTimeMilliseconds();
        BigEvent.StoreInfo(
            new()
            {
                Id = 7,
                IsEnabled = true,
                EndTime = end,
            }
        );
        TestEvents.Start(days: 3);
        begin();
        Run(3);
    }

    static bool IsOver => BattleManager.Instance.Outcome != BattleOutcome.None;

    /// <summary>Plays for some seconds. All enemies are destroyed, and all items are collected.</summary>
    static void Fly(int seconds)
    {
        // Counted in frames at 60 per second: 6 frames are a tenth of a second, and 600 are ten
        // seconds. Boss should stay a multiple of Tenth, because the frames between are skipped
        // before the boss check.
        const int Tenth = 6;
        const int Boss = 600;
        if (GameObject.FindFirst<PrizeCarrierSpawner>() != null)
            ScatterPrizes();
        for (int tick = 0; tick < 60 * seconds && !IsOver; tick++)
        {
            // Repeated before each frame, so the ship survives even if the game has made it mortal
            // again. LoseShip has to undo this.
            PlayerShip.Instance.CanDie = false;
            World.RunFrame();
            if (tick % Tenth != 0)
                continue;
            // Works on a copy, since destroying an enemy can change the list during the loop. The
            // same holds for the pickups below.
            foreach (
                Enemy enemy in Battlefield.Enemies.Where(static enemy => enemy.Exists() && enemy.Health > 0).ToArray()
            )
                enemy.TakeAreaDamage(1e7f, DamageType.None, 1);
            foreach (RewardDrop item in Battlefield.Pickups.OfType<RewardDrop>().ToArray())
                item.Collect();
            if (tick % Boss == 0)
                BossController
                    .AllBosses.FindAll(static boss => boss.GameObject.IsActive)
                    .ForEach(static boss => boss.PlayDeathAnimation());
            // The wheel would otherwise stay open over the endless run.
            if (EndlessWheelPopup.HasInstance)
                EndlessWheelPopup.Instance.Hide();
            // What follows concerns only UniverseX, whose run goes on after a card has been
            // chosen.
            if (GameObject.FindFirst<UniverseXRun>() is not { } run)
                continue;
            foreach (UniverseXSkillBox box in GameObject.FindAll<UniverseXSkillBox>().ToArray())
                box.TakeDamage(1);
            if (run.Step == UniverseXRun.RunStep.ChoosingCards)
                run.TakeCard(run.OfferedSkills[0]);
        }
    }

    static void ScatterPrizes()
    {
        for (int i = 0; i < LuckyPrizes; i++)
            Pools.Spawn("LuckyPrizeDrop", default);
    }

    /// <summary>
    /// One death may not end a battle, as a revive can be offered. The ship is therefore destroyed
    /// again and offers are skipped, once a second for up to 20 seconds. The final check stops the
    /// test if the battle still goes on.
    /// </summary>
    static void Lose()
    {
        for (int second = 0; second < 20 && !IsOver; second++)
        {
            if (!PlayerShip.Instance.IsDead)
                LoseShip();
            Run(1);
            if (BattleScreen.Instance!.ReviveDialog.IsOpen)
                ReviveOfferPanel.Instance!.ClickSkip();
        }
        Assert.True(IsOver);
    }

    /// <summary>
    /// Removes what could keep the ship alive before destroying it: spare lives, the immortality
    /// set by Fly, and active protection.
    /// </summary>
    static void LoseShip()
    {
        BattleManager.Instance.Lives.Remaining = 0;
        PlayerShip.Instance.CanDie = true;
        PlayerShip.Instance.Protection.Clear();
        PlayerShip.Instance.Die(true);
    }

    /// <summary>
    /// Gives the result time to appear, skips a reveal that is still running, and only then reads
    /// the screen. If the gold rose from 100 to 150 but the screen says 30, the text is "50 Gold,
    /// told 30".
    /// </summary>
    static string Compare(int[] before)
    {
        Run(8);
        if (RewardPopup.HasInstance)
            RewardPopup.Instance.ClickSkipReveal();
        Run(1);
        Dictionary<RewardType, int> told = ShownRewards();
        // Pairs type, present amount and former amount by position. A negative difference is a
        // loss, which the screen must show as well.
        Dictionary<RewardType, int> brought = Goods
            .Zip(Owned, before)
            .ToDictionary(static good => good.First, static good => good.Second - good.Third);
        return string.Join(
            ", ",
            RewardsByIcon
                .Values.Where(id => brought[id] != told.GetValueOrDefault(id))
                .Select(id => $"{brought[id]} {id}, told {told.GetValueOrDefault(id)}")
        );
    }

    /// <summary>
    /// Adds up the amounts by reward type, because one result may show the same icon in several
    /// places.
    /// </summary>
    static Dictionary<RewardType, int> ShownRewards()
    {
        Dictionary<RewardType, int> told = [];
        foreach (Image picture in GameObject.FindAll<Image>().Where(ShowsReward))
        {
            // The amount is the first active text with a digit beside the icon, under the same
            // parent. An icon without such a text is not counted. The typographic minus becomes a
            // hyphen, then all but hyphens and digits is dropped: "+1,500" gives 1500 and "−5000"
            // gives -5000.
            if (
                picture
                    .Transform.Parent!.GameObject.GetAllInChildren<Text>()
                    .Find(static text => text.IsActiveAndEnabled && text.Value.Any(char.IsDigit)) is
                { } number
            )
                told[RewardsByIcon[picture.Sprite!]] =
                    told.GetValueOrDefault(RewardsByIcon[picture.Sprite!])
                    + int.Parse(Regex.Replace(number.Value.Replace('−', '-'), "[^-0-9]", ""));
        }
        return told;
    }

    /// <summary>
    /// Whether an icon shows a reward of this battle, and not the wallet, an offer or a future reward.
    /// </summary>
    static bool ShowsReward(Image picture) =>
        picture.IsActiveAndEnabled
        && picture.Sprite is { } sprite
        && RewardsByIcon.ContainsKey(sprite)
        && picture.GetInParent<ControlGroup>() is not { Alpha: 0 }
        && picture.GetInParent<TopBar>() == null
        && (picture.GetInParent<Button>() == null || picture.GetInParent<RewardCard>() != null)
        && picture.GetInParent<ResultBonusPanel>() == null
        && picture.GetInParent<MatchResultSeat>() == null
        && picture.GetInParent<MatchHud>() == null
        && (
            picture.GetInParent<PrizeTag>() == null
            || picture.GetInParent<WinStreakResultPanel>() != null && MatchFlow.Current?.Gain?.Prizes.Length > 0
        );

    /// <summary>
    /// Read anew on each access, in the order of Goods. Compare relies on that order.
    /// </summary>
    static int[] Owned => [.. Goods.Select(Rewards.GetOwnedAmount)];
}
