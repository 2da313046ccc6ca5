namespace Vantorix.Tests;

/// <summary>
/// Combines every loadout that takes boosters from the stock with every way in which its battle can end or be
/// cancelled. A new loadout or ending needs a row here.
/// </summary>
public class LoadoutUseTests
{
    const int AdvancedLevel = 60;
    const int Level = 30;
    const int Ship = 5;

    /// <summary>A clan boss that other players have already damaged.</summary>
    sealed class WornBoss() : SharedBossBattle(BattleMode.ClanBoss, 1)
    {
        public override IEnumerable<PossibleReward> PossibleRewards => [];

        public override void SetUpBattle() =>
            ClanBossFight.OnEntered(
                ClanBossEntry.Free,
                new()
                {
                    boss = new()
                    {
                        bossType = 1,
                        startHp = 10_000,
                        currHp = 3500,
                    },
                }
            );
    }

    static readonly Dictionary<string, Action> Loadouts = new()
    {
        ["a level"] = static () => UILoadout.Instance.Show(false),
        ["an endless run"] = static () => UILoadout.Instance.Show(true),
        ["a planet"] = static () => UILoadout.Instance.Show(new PlanetBattle(Planet.All[0], 1)),
        ["hell"] = static () => UILoadout.Instance.Show(new HellBattle(1)),
        ["a mission"] = static () => UILoadout.Instance.Show(new MissionBattle(new Mission(MissionKind.Ship, 2))),
        ["a daily card"] = static () => UILoadout.Instance.Show(DailyChallenge.Of(TypeChallenge.Gold), true),
        ["the clan's boss"] = static () => UILoadout.Instance.Show(new WornBoss()),
    };

    /// <summary>Endings during a battle follow after everything from the loadout has been used.</summary>
    static readonly Dictionary<string, (bool IsFlown, Action End)> Ends = new()
    {
        ["thinks better of it"] = (false, static () => UILoadout.Instance.Hide()),
        ["is led elsewhere"] = (false, static () => PopupManager.Instance.HideAllPopup()),
        ["closes the loadout with the window"] = (false, Restart),
        ["closes the window while it loads"] = (false, CloseWhileItLoads),
        ["closes the window in flight"] = (true, Restart),
        ["turns back"] = (true, LeaveBattle),
        ["wins"] = (true, Win),
        ["loses and does not try again"] = (true, LoseAndLeave),
    };

    /// <summary>Uses each booster, in the order of the loadout, and returns whether it had an effect.</summary>
    static readonly Func<bool>[] Uses =
    [
        static () => WaitForDrop(BonusController.BULLET_ITEM_INDEX),
        static () => WaitForDrop(BonusController.SUPER_ITEM_INDEX),
        static () =>
        {
            Player.Instance.canDie = true;
            Player.Instance.ClearInvulStatus();
            Player.Instance.Die(true);
            return !Player.Instance.isDead;
        },
        static () =>
        {
            bool isOffered = GameManager.Instance.hud!.buttonBomb!.GameObject.Active;
            ItemInGamePlay.Instance.BoomClick(false);
            return isOffered;
        },
        static () =>
        {
            ItemInGamePlay.Instance.InviClick();
            return ItemManager.isInvi;
        },
        static () =>
        {
            GameManager.Instance.ActivateSlowMotion();
            bool isSlow = GameManager.Instance.isSlowMotion;
            GameManager.Instance.EndSlowMotion();
            return isSlow;
        },
    ];

    public static TheoryData<string, string> Cases
    {
        get
        {
            TheoryData<string, string> all = [];
            foreach (string loadout in Loadouts.Keys)
            {
                foreach (string end in Ends.Keys)
                    all.Add(loadout, end);
            }
            return all;
        }
    }

    [Theory, MemberData(nameof(Cases))]
    public void Everything_from_the_loadout_has_an_effect_or_is_returned_exactly_once(string loadout, string end)
    {
        SetUpPlayer();
        Dictionary<string, int> before = Stock();
        Open(Loadouts[loadout]);
        TakeAll();
        Assert.NotEqual(before, Stock());
        foreach (string used in Ends[end].IsFlown ? UseAll() : [])
            before[used]--;
        Ends[end].End();
        TestShip.Run(1);
        Scenes.Load("Home");
        TestShip.Run(0.5f);
        Assert.Equal(before, Stock());
        // Nothing may be returned a second time.
        Open(static () => UILoadout.Instance.Show(false));
        UILoadout.Instance.Hide();
        TestShip.Run(0.5f);
        Assert.Equal(before, Stock());
    }

    static void SetUpPlayer()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Rng.Seed(1);
        TypicalPlayers.SetUpPlayer(AdvancedLevel);
        foreach (LoadoutBooster booster in LoadoutBoosters.All)
            Rewards.Grant(booster.Stock, 2, TransactionSource.None, null);
        ItemManager.AddNumSpaceShip(Ship, 2);
        GameManager.levelScene = Level;
    }

    static void Open(Action loadout)
    {
        Scenes.Load("ChoseLevel");
        TestShip.Run(1);
        loadout();
        TestShip.Run(1);
    }

    static Dictionary<string, int> Stock() =>
        LoadoutBoosters
            .All.Select(static booster => KeyValuePair.Create(booster.Name, booster.Owned))
            .Append(new("Ship", ExtraShips.Stock(Ship)))
            .ToDictionary();

    static void TakeAll()
    {
        UILoadout loadout = UILoadout.Instance;
        for (int i = 0; i < LoadoutBoosters.All.Length; i++)
        {
            if (loadout.boosters[i].GameObject.Active)
                Assert.True(LoadoutBoosters.All[i].TryTake(0));
        }
        if (loadout.btnSpaceship.GameObject.Active)
            Assert.True(ExtraShips.TryTake(Ship));
    }

    /// <summary>Starts the battle, uses everything from the loadout, and returns what had an effect.</summary>
    static List<string> UseAll()
    {
        int[] taken = [.. Enumerable.Range(0, Uses.Length).Where(static i => LoadoutBoosters.All[i].IsChosen())];
        bool hasShip = ItemManager.startShip == Ship - 1;
        Start();
        if (GameManager.Instance.endless)
            SuspendAndResume();
        List<string> worked = [.. taken.Where(static i => Uses[i]()).Select(static i => LoadoutBoosters.All[i].Name)];
        if (hasShip && PlayerController.Instance.typeBull == Ship - 1)
            worked.Add("Ship");
        return worked;
    }

    static void Start()
    {
        UILoadout.Instance.btnStart.Click();
        TestShip.Run(0.5f);
        if (DialogConfirm.hasInstance)
            DialogConfirm.Instance.YesButton.Click();
        TestServer.RunUntil(static () => Player.instanceExists);
        Fly(3);
    }

    /// <summary>Leaves the endless run and resumes it. Everything that was not used must still be there.</summary>
    static void SuspendAndResume()
    {
        LeaveBattle();
        TestShip.Run(1);
        Open(static () => UILoadout.Instance.Show(true));
        Start();
    }

    static void LeaveBattle()
    {
        UIPause.PauseActive();
        TestShip.Run(0.5f);
        UIPause.Instance.ClickMenu();
    }

    static void Fly(float seconds, Func<bool>? until = null)
    {
        for (int i = 0; i < seconds * 60 && until?.Invoke() != true; i++)
        {
            Player.Instance.canDie = false;
            World.Tick();
        }
    }

    static bool WaitForDrop(int kind)
    {
        bool IsThere() =>
            GameManager
                .Instance.droppingBonuses.OfType<BonusController>()
                .Any(bonus => bonus.IsAlive() && bonus.GameObject.Active && bonus.type == kind);
        Fly(
            40,
            () =>
            {
                GameManager
                    .aliveEnemies.Find(static enemy => !enemy.boss && enemy.hp > 0)
                    ?.TakeDamageByLaser(1_000_000, 1, DamageType._NONE, 1);
                return IsThere();
            }
        );
        return IsThere();
    }

    static void Win()
    {
        if (GameManager.Instance.endless)
            GameManager.Instance.ShowEndLessStageWin();
        else
            GameManager.Instance.ShowWin();
    }

    static void LoseAndLeave()
    {
        if (GameManager.Instance.endless)
            GameManager.Instance.ShowEndLess();
        else
            GameManager.Instance.ShowLose();
        TestShip.Run(3);
        UIGameplay.instance!.ClickReplayLose();
        TestShip.Run(1);
        if (UILoadout.hasInstance)
            UILoadout.Instance.Hide();
    }

    static void CloseWhileItLoads()
    {
        UILoadout.Instance.btnStart.Click();
        TestServer.RunUntil(static () => Scenes.Active.StartsWith("Loading", StringComparison.Ordinal));
        Restart();
    }

    static void Restart()
    {
        World.Quit();
        TestProfile.Restart();
        GameStart.Register();
    }
}
