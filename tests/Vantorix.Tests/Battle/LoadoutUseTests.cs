/*
 * Checks that boosters and extra ships taken in a loadout are neither lost nor duplicated, however
 * the battle ends. Each case notes the stock, opens one loadout, takes whatever it offers, and
 * lets one ending happen. Endings in flight first use up the boosters, and those that had an
 * effect are subtracted from the expected stock. The rest must be back after a return to the home
 * scene, and opening another loadout must not change the stock again. Loadouts, endings and uses
 * are tables of actions, so a new case is mostly a new entry.
 */
namespace Vantorix.Tests;

/// <summary>
/// Combines every loadout that takes boosters from the stock with every way in which its battle can end or be
/// cancelled. A new loadout or ending needs a row here.
/// </summary>
public class LoadoutUseTests : GameTest
{
    const int AdvancedLevel = 60;
    const int Level = 30;
    const int Ship = 5;

    /// <summary>A clan boss that other players have already damaged.</summary>
    sealed class WornBoss() : SharedBossBattle(BattleMode.ClanBoss, 1)
    {
        public override IEnumerable<PossibleReward> PossibleRewards => [];

        /// <summary>
        /// Stores a free fight against a boss with 3500 of 10,000 health left, so the battle begins
        /// with a boss that is already worn down.
        /// </summary>
        public override void SetUpBattle() =>
            ClanBossFight.PayAndStoreFight(
                ClanBossEntry.Free,
                new()
                {
                    Boss = new()
                    {
                        BossNumber = 1,
                        StartHealth = 10_000,
                        CurrentHealth = 3500,
                    },
                }
            );
    }

    static readonly Dictionary<string, Action> Loadouts = new()
    {
        ["a level"] = static () => LoadoutPopup.Instance.Show(false),
        ["an endless run"] = static () => LoadoutPopup.Instance.Show(true),
        ["a planet"] = static () => LoadoutPopup.Instance.Show(new PlanetBattle(Planet.All[0], 1)),
        ["hell"] = static () => LoadoutPopup.Instance.Show(new HellBattle(1)),
        ["a mission"] = static () => LoadoutPopup.Instance.Show(new MissionBattle(new Mission(MissionKind.Ship, 2))),
        ["a daily card"] = static () => LoadoutPopup.Instance.Show(DailyChallenge.Of(ChallengePrize.Gold), true),
        ["the clan's boss"] = static () => LoadoutPopup.Instance.Show(new WornBoss()),
    };

    /// <summary>Endings during a battle follow after everything from the loadout has been used.</summary>
    static readonly Dictionary<string, (bool IsFlown, Action End)> Ends = new()
    {
        ["thinks better of it"] = (false, static () => LoadoutPopup.Instance.Hide()),
        ["is led elsewhere"] = (false, static () => PopupManager.Instance.HideAllPopups()),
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
        static () => WaitForDrop(Pickup.PowerUp),
        static () => WaitForDrop(Pickup.SuperMode),
        static () =>
        {
            // Fly switches dying off in each frame, so it has to be allowed again and any
            // protection removed. Only then does the death reach the extra life, which must leave
            // the ship alive.
            PlayerShip.Instance.CanDie = true;
            PlayerShip.Instance.Protection.Clear();
            PlayerShip.Instance.Die(true);
            return !PlayerShip.Instance.IsDead;
        },
        static () =>
        {
            // Whether the bomb was offered has to be read before the click, which may change the
            // button.
            bool isOffered = BattleManager.Instance.Hud!.BombButton!.GameObject.IsActive;
            BattleManager.Instance.Hud!.ClickBomb();
            return isOffered;
        },
        static () =>
        {
            BattleManager.Instance.Hud!.ClickShield();
            return CurrentBattle.IsShieldOrBombActive;
        },
        static () =>
        {
            // Ended at once, so that the slow motion does not reach into the rest of the test.
            BattleManager.Instance.SlowMotion.Start();
            bool isSlow = BattleManager.Instance.SlowMotion.IsActive;
            BattleManager.Instance.SlowMotion.End();
            return isSlow;
        },
    ];

    public static TheoryData<string, string> Cases
    {
        get
        {
            // Pairs each of the 7 loadouts with each of the 8 endings, which makes 56 cases. Only
            // the names are passed on, and the test looks up the actions by them.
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
        // Guards against a loadout that offers nothing, for which the final comparison would hold
        // without proving anything.
        Assert.NotEqual(before, Stock());
        // Starting from 2 pieces, taking one leaves 1. If it had an effect, 1 is expected in the
        // end. If it had none, or the battle was never flown, it must be returned and 2 is
        // expected.
        foreach (string used in Ends[end].IsFlown ? UseAll() : [])
            before[used]--;
        Ends[end].End();
        Run(1);
        Scenes.Load("Home");
        Run(0.5f);
        Assert.Equal(before, Stock());
        // Nothing may be returned a second time.
        Open(static () => LoadoutPopup.Instance.Show(false));
        LoadoutPopup.Instance.Hide();
        Run(0.5f);
        Assert.Equal(before, Stock());
    }

    static void SetUpPlayer()
    {
        GameRandom.Seed(1);
        TypicalPlayers.SetUpPlayer(AdvancedLevel);
        // Gives pieces of every booster, so that whichever buttons a loadout shows, there is
        // something to take.
        foreach (LoadoutBooster booster in LoadoutBoosters.All)
            Rewards.Grant(booster.Item, 2, TransactionSource.None, null);
        PlayerHangar.AddExtraShips(Ship, 2);
        // Chosen before the map opens, as the campaign loadout is shown without being told a
        // level.
        CurrentBattle.Level = Level;
    }

    static void Open(Action loadout)
    {
        Scenes.Load("CampaignMap");
        Run(1);
        loadout();
        Run(1);
    }

    /// <summary>
    /// Counts the starting ship like a booster under the name "Ship". The names have to be unique,
    /// because a repeated key would make ToDictionary throw.
    /// </summary>
    static Dictionary<string, int> Stock() =>
        LoadoutBoosters
            .All.Select(static booster => KeyValuePair.Create(booster.Name, booster.OwnedPieces))
            .Append(new("Ship", ExtraShips.GetStock(Ship)))
            .ToDictionary();

    static void TakeAll()
    {
        LoadoutPopup loadout = LoadoutPopup.Instance;
        for (int i = 0; i < LoadoutBoosters.All.Length; i++)
        {
            // Button i belongs to booster i. Hidden buttons are boosters that this kind of battle
            // does not offer, so they are left in the stock.
            if (loadout.Boosters.BoosterButtons[i].GameObject.IsActive)
                Assert.True(LoadoutBoosters.All[i].TryTakeFromStock(0));
        }
        if (loadout.Boosters.StartingShipButton.GameObject.IsActive)
            Assert.True(ExtraShips.TryTakeFromStock(Ship));
    }

    /// <summary>Starts the battle, uses everything from the loadout, and returns what had an effect.</summary>
    static List<string> UseAll()
    {
        // Noted while the loadout is still open, since starting the battle may change the
        // selection. An index stands for the same booster in Uses and in LoadoutBoosters.All, so
        // both must keep the same order.
        int[] taken = [.. Enumerable.Range(0, Uses.Length).Where(static i => LoadoutBoosters.All[i].IsSelected())];
        bool hasShip = BattleEquipment.StartShip == Ship;
        Start();
        if (BattleManager.Instance.Mode.IsEndless)
            SuspendAndResume();
        // Runs the uses one by one in their order and keeps only the names of those that worked. A
        // booster without effect is missing from the list, so the test expects it back in the
        // stock.
        List<string> worked = [.. taken.Where(static i => Uses[i]()).Select(static i => LoadoutBoosters.All[i].Name)];
        // The ship has no action of its own: it counts as used if the player is really flying it.
        if (hasShip && PlayerController.Instance.CurrentShip == Ship)
            worked.Add("Ship");
        return worked;
    }

    static void Start()
    {
        LoadoutPopup.Instance.StartButton.Click();
        Run(0.5f);
        // Some starts ask for confirmation first, others go straight on.
        if (ConfirmPopup.HasInstance)
            ConfirmPopup.Instance.YesButton.Click();
        TestServer.RunUntil(static () => PlayerShip.HasInstance);
        Fly(3);
    }

    /// <summary>Leaves the endless run and resumes it. Everything that was not used must still be there.</summary>
    static void SuspendAndResume()
    {
        LeaveBattle();
        Run(1);
        Open(static () => LoadoutPopup.Instance.Show(true));
        Start();
    }

    static void LeaveBattle()
    {
        PausePopup.PauseBattle();
        Run(0.5f);
        PausePopup.Instance.ClickLeave();
    }

    /// <summary>
    /// Advances 60 frames for each second. The condition is checked before each frame, so a flight
    /// can end without any frame having run. Dying is switched off anew every time, as the ship
    /// would otherwise not survive long waits.
    /// </summary>
    static void Fly(float seconds, Func<bool>? until = null)
    {
        for (int i = 0; i < seconds * 60 && until?.Invoke() != true; i++)
        {
            PlayerShip.Instance.CanDie = false;
            World.RunFrame();
        }
    }

    static bool WaitForDrop(int kind)
    {
        bool IsThere() =>
            Battlefield
                .Pickups.OfType<Pickup>()
                .Any(bonus => bonus.Exists() && bonus.GameObject.IsActive && bonus.Type == kind);
        // The condition does more than check: before each frame it destroys one ordinary enemy, so
        // that waves pass quickly and leave their drops. Bosses are spared, because their defeat
        // could end the battle.
        Fly(
            40,
            () =>
            {
                Battlefield
                    .Enemies.Find(static enemy => !enemy.IsBossOrPart && enemy.Health > 0)
                    ?.TakeAreaDamage(1_000_000, DamageType.None, 1);
                return IsThere();
            }
        );
        // Checked once more, since the flight may also have ended because its 40 seconds were
        // over.
        return IsThere();
    }

    static void Win()
    {
        // Endless battles have no victory of their own, so finishing a stage takes its place.
        if (BattleManager.Instance.Mode.IsEndless)
            BattleManager.Instance.EndlessResult.EndStage();
        else
            BattleManager.Instance.RecordWinAndShowResult();
    }

    static void LoseAndLeave()
    {
        if (BattleManager.Instance.Mode.IsEndless)
            BattleManager.Instance.EndlessResult.EndRun();
        else
            BattleManager.Instance.RecordLossAndShowResult();
        Run(3);
        // Trying again may open a new loadout, which can select boosters by itself. Hiding it must
        // put those back too.
        ResultButtons.Replay();
        Run(1);
        if (LoadoutPopup.HasInstance)
            LoadoutPopup.Instance.Hide();
    }

    static void CloseWhileItLoads()
    {
        LoadoutPopup.Instance.StartButton.Click();
        // Waits for a loading scene, when the loadout is already closed but the battle does not
        // exist yet, and quits right there.
        TestServer.RunUntil(static () => Scenes.ActiveName.StartsWith("Loading", StringComparison.Ordinal));
        Restart();
    }

    static void Restart()
    {
        // The game has to quit before the profile starts again, so that the new session finds what
        // was saved on closing.
        World.Quit();
        TestProfile.Restart();
    }
}
