using System.Numerics;

namespace Vantorix.Tests;

public class LosingStreakTests
{
    [Theory]
    [InlineData(5, 0, 1, true)]
    [InlineData(5, 2, 1, false)]
    [InlineData(5, 2, 2, true)]
    [InlineData(5, 1, 9, false)]
    [InlineData(6, 0, 2, false)]
    [InlineData(6, 0, 3, true)]
    [InlineData(180, 4, 32, false)]
    [InlineData(180, 4, 33, true)]
    public void After_enough_losses_in_a_row_an_early_kill_drops_help(int level, int wave, int losses, bool helps)
    {
        LevelDifficultController.Win();
        for (int i = 0; i < losses; i++)
            LevelDifficultController.Lose();
        int kill = LevelDifficultController.GetEnemyNumberToAddPowerOrSuper(level, wave, 17);
        Assert.Equal(helps, kill is >= 1 and < 15);
        LevelDifficultController.Win();
        Assert.Equal(-1, LevelDifficultController.GetEnemyNumberToAddPowerOrSuper(level, wave, 17));
    }

    [Theory]
    [InlineData(7, 0, false)]
    [InlineData(7, 3, true)]
    [InlineData(9, 3, false)]
    public void Enemies_of_the_newest_level_fire_less_after_several_losses(int newest, int losses, bool areCalmer)
    {
        TestBattle.Begin(
            7,
            before: () =>
            {
                DecodeData.Set(SaveKeys.LEVEL, newest);
                for (int i = 0; i < losses; i++)
                    LevelDifficultController.Lose();
            }
        );
        Player.Instance.canDie = false;
        for (int frame = 0; frame < 600 && GameManager.aliveEnemies.Count < 5; frame++)
            World.Tick();
        Assert.Equal(areCalmer, GameManager.aliveEnemies.Count(static enemy => enemy.fireRate < 100) > 3);
        Assert.Equal(areCalmer, Enumerable.Range(0, 50).Any(static _ => LevelDifficultController.SkipsHazard));
    }

    /// <summary>The player only wins the booster by accepting the offer.</summary>
    [Theory]
    [InlineData("watched", "home", 1)]
    [InlineData("watched", "closed", 1)]
    [InlineData("watched", "closed while it loads", 1)]
    [InlineData("watched", "another battle", 1)]
    [InlineData("declined", "home", 0)]
    [InlineData("closed by others", "home", 0)]
    [InlineData("open", "closed", 0)]
    public void Booster_won_after_a_defeat_is_kept_if_the_player_does_not_try_again(string offer, string way, int kept)
    {
        static int Owned() => LoadoutBoosters.All.Sum(static booster => booster.Owned);
        TestBattle
            .Begin(
                9,
                before: static () =>
                {
                    ItemManager.InitInstance();
                    DecodeData.Set(SaveKeys.LEVEL, 9);
                }
            )
            .ShowLose();
        UIRetryBooster.Instance.ShowOffer();
        ItemManager.retryBooster = UIRetryBooster.Shield;
        int before = Owned();
        if (offer == "watched")
            UIRetryBooster.Instance.ClickVideoRetry();
        else if (offer == "declined")
            UIRetryBooster.Instance.Hide();
        else if (offer == "closed by others")
            PopupManager.Instance.HideAllPopup();
        TestServer.RunUntil(() => offer == "open" || !UIRetryBooster.hasInstance);
        if (way == "closed while it loads")
        {
            TestShip.Run(1);
            UILoadout.Instance.btnStart.Click();
            TestServer.RunUntil(static () => Scenes.Active == "Loading");
        }
        if (way is "home" or "another battle")
            PopupManager.Instance.HideAllPopup(() => Scenes.Load(way == "home" ? "Home" : "BossCampaign"));
        else
            World.Quit();
        if (way == "closed while it loads")
        {
            TestProfile.Restart();
            PaidEntry.Refund();
        }
        TestShip.Run(0.5f);
        Assert.Equal(before + kept, Owned());
    }

    /// <summary>Shown in the slot that would otherwise sell the same booster.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Loadout_shows_a_won_booster_and_the_next_loadout_does_not_replace_it_from_stock(int owned)
    {
        LoadoutBooster life = RetryHelp.ExtraLife;
        TestBattle
            .Begin(
                9,
                before: () =>
                {
                    DecodeData.Set(SaveKeys.LEVEL, 9);
                    Rewards.Adjust(life.Stock, owned - life.Owned, TransactionSource.None, null);
                }
            )
            .ShowLose();
        ItemManager.retryBooster = UIRetryBooster.Life;
        UIGameplay.instance!.ClickReplayLose();
        TestShip.Run(1);
        BoosterButton shown = Array.Find(UILoadout.Instance.boosters, button => button.IsFor(life))!;
        Assert.Equal((true, true, owned), (shown.GameObject.Active, shown.chosenMark.ActiveSelf, life.Owned));
        UILoadout.Instance.btnStart.Click();
        TestServer.RunUntil(static () => Scenes.Active == "Level" && GameManager.hasInstance);
        Assert.True(ItemManager.life);
        LoadoutBoosters.ClearSelection();
        LoadoutBoosters.RestoreSelection();
        Assert.Equal((false, owned), (life.IsChosen(), life.Owned));
    }

    /// <summary>Bombs found during the battle are basic ones as well.</summary>
    [Fact]
    public void Won_bomb_is_a_basic_one_even_if_the_last_battle_had_a_special_one()
    {
        LoadoutBooster bomb = LoadoutBoosters.All[3];
        TestBattle
            .Begin(
                9,
                before: () =>
                {
                    DecodeData.Set(SaveKeys.ITEM_BOMB_THUNDER, 1);
                    Rewards.Grant(bomb.Stock, 2, TransactionSource.None, null);
                    Assert.True(bomb.TryTake((int)BombType.Electro));
                }
            )
            .ShowLose();
        ItemManager.retryBooster = UIRetryBooster.Bomb;
        Scenes.Load("Level");
        TestShip.Run(1);
        Assert.Equal((true, 0, BombType.Basic), (bomb.IsChosen(), bomb.Kind, PlayerController.Instance.bombType));
    }

    /// <summary>The loadout automatically selects the boosters of the last battle.</summary>
    [Theory]
    [InlineData(false, ShieldType.Basic, 3)]
    [InlineData(true, ShieldType.Ice, 2)]
    public void Shield_won_after_a_defeat_neither_uses_up_nor_replaces_one_from_the_loadout(
        bool isBrought,
        ShieldType flown,
        int left
    )
    {
        LoadoutBooster shield = LoadoutBoosters.All[4];
        TestBattle.Begin(
            9,
            before: () =>
            {
                DecodeData.Set(SaveKeys.ITEM_SHIELD_ICE, 1);
                Rewards.Adjust(shield.Stock, 3 - shield.Owned, TransactionSource.None, null);
                Assert.True(!isBrought || shield.TryTake((int)ShieldType.Ice));
                ItemManager.retryBooster = UIRetryBooster.Shield;
            }
        );
        Assert.Equal((true, flown, left), (ItemManager.activeInvi, PlayerController.Instance.shieldType, shield.Owned));
    }

    /// <summary>The loadout automatically selects that ship, too.</summary>
    [Fact]
    public void Ship_won_after_a_defeat_is_flown_instead_of_the_usual_starting_ship()
    {
        const int Usual = 5;
        const int Won = 3;
        GameManager battle = TestBattle.Begin(
            15,
            before: static () =>
            {
                TypicalPlayers.SetUpPlayer(20);
                LoadoutBoosters.RecordedShip = Usual;
                ItemManager.AddNumSpaceShip(Usual, 1);
            }
        );
        battle.ShowLose();
        ItemManager.retryShip = Won;
        UIGameplay.instance!.ClickReplayLose();
        TestShip.Run(1);
        Assert.Equal(
            (UIUpgradeShip.NameOf(Won, 0), 1),
            (UILoadout.Instance.txtSpaceship.Value, ExtraShips.Stock(Usual))
        );
        // Selecting the won ship costs nothing.
        int gold = DecodeData.Get(SaveKeys.GOLD);
        UIChooseSpaceship.Instance.Show(0);
        TestShip.Run(0.5f);
        Array
            .Find(
                UIChooseSpaceship.Instance.choices,
                static choice => choice.txtName.Value == UIUpgradeShip.NameOf(Won, 0)
            )!
            .button.Click();
        Assert.Equal(
            (UIUpgradeShip.NameOf(Won, 0), gold),
            (UILoadout.Instance.txtSpaceship.Value, DecodeData.Get(SaveKeys.GOLD))
        );
    }

    [Theory]
    [InlineData(5, 1)]
    [InlineData(1.5f, 0)]
    [InlineData(-1, 0)]
    public void Enemies_do_not_fire_from_so_close_that_the_player_could_not_react(float above, int bullets)
    {
        TestBattle.Begin();
        LevelManager.Instance.Enabled = false;
        Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", Player.Instance.Transform.Position + new Vector2(2, above));
        enemy.isFire = true;
        enemy.speedBullet = 3;
        enemy.fireRate = 101;
        enemy.Fire();
        World.Tick();
        Assert.Equal(bullets, PatternField.Count);
    }
}
