using System.Text.Json;
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>
/// The result screen must show exactly what a battle has brought: the icon of each item with its amount, no more and no
/// less.
/// </summary>
[Trait("Category", "Slow")]
public sealed class ResultScreenTests : IDisposable
{
    const int AdvancedLevel = 60;
    const int MaxSeconds = 240;
    const int LuckyPrizes = 30;

    static readonly DateTime Noon = new(2027, 6, 24, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Everything that comes in amounts. Energy is excluded, because battles cost it.</summary>
    static readonly TypeRewardAll[] Goods =
    [
        .. Enum.GetValues<TypeRewardAll>()
            .Where(static id =>
                !Rewards.IsUnlock(id)
                && Rewards.Icon(id) != null
                && id is not (TypeRewardAll.ENERGY or TypeRewardAll.BOSS_RUSH_POINT)
            ),
    ];

    /// <summary>Two ids share the icon of the bomb.</summary>
    static readonly Dictionary<Sprite, TypeRewardAll> RewardsByIcon = Goods
        .DistinctBy(Rewards.Icon)
        .ToDictionary(static id => Rewards.Icon(id)!);

    public void Dispose()
    {
        DeviceClock.SystemClock = static () => DateTime.UtcNow;
        World.Reset();
    }

    static readonly Dictionary<string, Action> Battles = new([
        // Rewards depend on the level, so each row uses another one.
        .. SideLevels.All.Select(
            static (row, i) => KeyValuePair.Create(row.Name, (Action)(() => row.Begin(1 + 7 * i % row.Count)))
        ),
        .. new[] { 9, 20, 24, 61 }.Select(static level =>
            KeyValuePair.Create($"level {level}", (Action)(() => Enter("Level", level)))
        ),
        .. new[] { "BossRush", "UniverseX", "ClanBossPlay", "BossWorldPlay" }.Select(static scene =>
            KeyValuePair.Create(scene, (Action)(() => Enter(scene, AdvancedLevel)))
        ),
    ]);

    static void Enter(string scene, int level)
    {
        TypicalPlayers.SetUpPlayer(level);
        GameManager.levelScene = level;
        GameManager.difficultLevelCampaign = 0;
        RushState.bossRushLevel = 1;
        RushState.bossRushNum = 1;
        Scenes.Load(scene);
    }

    [Fact]
    public void Result_of_a_battle_shows_everything_that_it_has_brought()
    {
        List<string> wrong = [];
        foreach ((string name, Action begin) in Battles)
        {
            foreach (bool isWon in (bool[])[true, false])
            {
                Begin(begin);
                int[] before = Owned;
                Fly(isWon ? MaxSeconds : 20);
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
    [InlineData(PVPType.PvP1vs1, "", 5000, BetType.Gold, true)]
    [InlineData(PVPType.PvP1vs1, "", 5000, BetType.Gold, false)]
    [InlineData(PVPType.PvP1vs1, "", 3, BetType.Crystal, true)]
    [InlineData(PVPType.PvP1vs3, "", 5000, BetType.Gold, true)]
    [InlineData(PVPType.PvP2vs2, "", 5000, BetType.Gold, true)]
    [InlineData(PVPType.PVPArena, "", 0, BetType.Gold, true)]
    [InlineData(PVPType.PvP1vs1, "4711", 0, BetType.Gold, true)]
    [InlineData(PVPType.PvP1vs1, "4711", 3, BetType.Crystal, false)]
    public void Result_of_a_match_shows_everything_that_it_has_brought(
        PVPType kind,
        string code,
        int bet,
        BetType currency,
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
            ItemManager.AddWinStreak();
            before = Owned;
            if (code == "")
                MatchFlow.Search(terms);
            else
                MatchFlow.Open(terms);
        });
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        TestClient[] others =
        [
            .. Enumerable
                .Range(2, terms.Form.Seats - 1)
                .Select(seat => server.ConnectAs(RoomDoor.Path, $"pilot-{seat}")),
        ];
        void Say(string key, object value) =>
            Array.ForEach(
                others,
                other =>
                    other.Send(
                        new RoomWish(
                            RoomDoor.ChangeSelf,
                            values: new() { [key] = JsonSerializer.SerializeToElement(value) }
                        )
                    )
            );
        Array.ForEach(
            others,
            other =>
                other.Send(
                    code == ""
                        ? new RoomWish(
                            RoomDoor.Search,
                            version: RoomLink.Version,
                            seats: terms.Form.Seats,
                            filters: [(int)kind],
                            terms: terms
                        )
                        : new RoomWish(RoomDoor.Join, code, RoomLink.Version)
                )
        );
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Loading);
        string match = MatchFlow.Current!.State.id;
        Say(MatchWords.Ready, match);
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Flying);
        Fly(isWon ? 10 : 1);
        ScatterPrizes();
        if (isWon)
        {
            Array.ForEach(others, static other => other.Send(new RoomWish(RoomDoor.Leave)));
        }
        else
        {
            Say(MatchRun.Key, new MatchRun(1, match, 2, 0, 0, 3));
            LoseShip();
        }
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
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
            SurvivalManager.Join(PvPSurvivalType.Survival30, SurvivalPrice.Free);
        });
        TestServer.RunUntil(static () => SurvivalManager.Current is { IsFlying: true });
        Fly(20);
        LoseShip();
        TestServer.RunUntil(static () => SurvivalManager.Current is { Result: not null });
        Assert.Equal("", Compare(before));
    }

    static void Begin(Action begin)
    {
        TestProfile.Begin(static () => Noon);
        Rng.Seed(1);
        long end = new DateTimeOffset(Noon.AddDays(3)).ToUnixTimeMilliseconds();
        TimeEvent.StoreInfo(
            new()
            {
                id = 7,
                enable = true,
                endTime = end,
            }
        );
        MiniEvents.StoreEvents([
            .. Enum.GetValues<MiniEvent>()
                .Select(kind => new EventMiniInfo
                {
                    id = 7,
                    type = (int)kind,
                    enable = true,
                    endTime = end,
                }),
        ]);
        begin();
        TestShip.Run(3);
    }

    static bool IsOver => GameManager.Instance.Outcome != BattleOutcome.None;

    /// <summary>Plays for some seconds. All enemies are destroyed, and all items are collected.</summary>
    static void Fly(int seconds)
    {
        const int Tenth = 6;
        const int Boss = 600;
        if (GameObject.FindFirst<SpawnLucky>() != null)
            ScatterPrizes();
        for (int tick = 0; tick < 60 * seconds && !IsOver; tick++)
        {
            Player.Instance.canDie = false;
            World.Tick();
            if (tick % Tenth != 0)
                continue;
            foreach (
                Enemy enemy in GameManager.aliveEnemies.Where(static enemy => enemy.IsAlive() && enemy.hp > 0).ToArray()
            )
                enemy.TakeDamageByLaser(1e7f, 1, DamageType._NONE, 1);
            foreach (DropItem item in GameManager.Instance.droppingBonuses.OfType<DropItem>().ToArray())
                item.Collect();
            if (tick % Boss == 0)
                MGBossController
                    .instances.FindAll(static boss => boss.GameObject.Active)
                    .ForEach(static boss => boss.PlayDieAnim());
            if (UISpinEndless.hasInstance)
                UISpinEndless.Instance.Hide();
            if (GameObject.FindFirst<UniverseXGameplay>() is not { } run)
                continue;
            foreach (UniverseXSkillBox box in GameObject.FindAll<UniverseXSkillBox>().ToArray())
                box.TakeDamage(1);
            if (run.Step == UniverseXGameplay.STEP.Choosing)
                run.OnChooseCard(run.ShowSkills[0]);
        }
    }

    static void ScatterPrizes()
    {
        for (int i = 0; i < LuckyPrizes; i++)
            Pools.Spawn("BonusLucky", default);
    }

    static void Lose()
    {
        GameManager.Instance.endlessLife = 0;
        for (int second = 0; second < 20 && !IsOver; second++)
        {
            if (!Player.Instance.isDead)
                LoseShip();
            TestShip.Run(1);
            if (UIGameplay.instance!.isShowSaveMe)
                UISaveMe.instance!.ClickSkip();
        }
        Assert.True(IsOver);
    }

    static void LoseShip()
    {
        PvPGameManager.playerData.life = 0;
        Player.Instance.canDie = true;
        Player.Instance.ClearInvulStatus();
        Player.Instance.Die(true);
    }

    static string Compare(int[] before)
    {
        TestShip.Run(8);
        if (UIRewardAll.hasInstance)
            UIRewardAll.instance.ClickSkipAnim();
        TestShip.Run(1);
        Dictionary<TypeRewardAll, int> told = ShownRewards();
        Dictionary<TypeRewardAll, int> brought = Goods
            .Zip(Owned, before)
            .ToDictionary(static good => good.First, static good => good.Second - good.Third);
        return string.Join(
            ", ",
            RewardsByIcon
                .Values.Where(id => brought[id] != told.GetValueOrDefault(id))
                .Select(id => $"{brought[id]} {id}, told {told.GetValueOrDefault(id)}")
        );
    }

    static Dictionary<TypeRewardAll, int> ShownRewards()
    {
        Dictionary<TypeRewardAll, int> told = [];
        foreach (Image picture in GameObject.FindAll<Image>().Where(ShowsReward))
        {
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
        && picture.GetInParent<CanvasGroup>() is not { Alpha: 0 }
        && picture.GetInParent<Wallet>() == null
        && picture.GetInParent<Button>() == null
        && picture.GetInParent<UIDoubleGold>() == null
        && picture.GetInParent<MatchSeatView>() == null
        && picture.GetInParent<MatchPanel>() == null
        && (
            picture.GetInParent<PrizeTag>() == null
            || picture.GetInParent<ResultStreak>() != null && MatchFlow.Current?.Gain?.Prizes.Length > 0
        );

    static int[] Owned => [.. Goods.Select(Rewards.Owned)];
}
