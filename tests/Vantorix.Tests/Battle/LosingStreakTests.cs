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
    public void After_enough_losses_in_a_row_an_early_kill_helps(int level, int wave, int losses, bool helps)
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
    public void Enemies_of_a_level_that_was_lost_again_and_again_fire_less(int newest, int losses, bool areCalmer)
    {
        TestBattle.Begin(7, before: () =>
        {
            DecodeData.Set(GAMESTATE.LEVEL, newest);
            for (int i = 0; i < losses; i++)
                LevelDifficultController.Lose();
        });
        Player.Instance.canDie = false;
        for (int frame = 0; frame < 600 && GameManager.aliveEnemies.Count < 5; frame++)
            World.Tick();
        Assert.Equal(areCalmer, GameManager.aliveEnemies.Count(static enemy => enemy.fireRate < 100) > 3);
        Assert.Equal(areCalmer, Enumerable.Range(0, 50).Any(static _ => LevelDifficultController.Spares));
    }

    /// <summary>For a video. Whoever has watched none has won nothing.</summary>
    [Theory]
    [InlineData("watched", "home", 1)]
    [InlineData("watched", "closed", 1)]
    [InlineData("watched", "closed while it loads", 1)]
    [InlineData("watched", "another battle", 1)]
    [InlineData("declined", "home", 0)]
    [InlineData("closed by others", "home", 0)]
    [InlineData("open", "closed", 0)]
    public void A_booster_that_was_won_after_a_defeat_is_kept_if_there_is_no_other_try(string offer, string way, int kept)
    {
        static int Owned() => LoadoutBoosters.All.Sum(static booster => booster.Owned);
        TestBattle.Begin(9, before: static () =>
        {
            ItemManager.InitInstance();
            DecodeData.Set(GAMESTATE.LEVEL, 9);
        }).ShowLose();
        UIRetryBooster.Instance.ShowOffer();
        ItemManager.retryBooster = 1;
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
            PaidEntry.GiveBack();
        }
        TestShip.Run(0.5f);
        Assert.Equal(before + kept, Owned());
    }

    /// <summary>Where the same is on sale.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void The_loadout_shows_a_booster_that_was_won_and_the_next_one_takes_none_in_its_place(int owned)
    {
        LoadoutBooster life = RetryHelp.ExtraLife;
        TestBattle.Begin(9, before: () =>
        {
            DecodeData.Set(GAMESTATE.LEVEL, 9);
            Rewards.Adjust(life.Stock, owned - life.Owned, TransactionSource.None, null);
        }).ShowLose();
        ItemManager.retryBooster = 3;
        UIGameplay.instance!.ClickReplayLose();
        TestShip.Run(1);
        BoosterButton shown = Array.Find(UILoadout.Instance.boosters, button => button.Shows(life))!;
        Assert.Equal((true, true, owned), (shown.GameObject.Active, shown.chosenMark.ActiveSelf, life.Owned));
        UILoadout.Instance.btnStart.Click();
        TestServer.RunUntil(static () => Scenes.Active == "Level" && GameManager.hasInstance);
        Assert.True(ItemManager.life);
        LoadoutBoosters.Spend();
        LoadoutBoosters.TakeLast();
        Assert.Equal((false, owned), (life.IsChosen(), life.Owned));
    }

    /// <summary>Nor is any other that is found on the way.</summary>
    [Fact]
    public void A_bomb_that_was_won_is_no_special_one_because_the_last_battle_had_one()
    {
        LoadoutBooster bomb = LoadoutBoosters.All[3];
        TestBattle.Begin(9, before: () =>
        {
            DecodeData.Set(GAMESTATE.ITEM_BOMB_THUNDER, 1);
            Rewards.Grant(bomb.Stock, 2, TransactionSource.None, null);
            Assert.True(bomb.TryTake((int)BombType.Electro));
        }).ShowLose();
        ItemManager.retryBooster = 2;
        Scenes.Load("Level");
        TestShip.Run(1);
        Assert.Equal((true, 0, BombType.Basic), (bomb.IsChosen(), bomb.Kind, PlayerController.Instance.bombType));
    }

    /// <summary>The loadout takes by itself what the last battle took.</summary>
    [Theory]
    [InlineData(false, ShieldType.Basic, 3)]
    [InlineData(true, ShieldType.Ice, 2)]
    public void A_shield_that_was_won_after_a_defeat_takes_nothing_from_the_one_that_was_brought(bool isBrought, ShieldType flown, int left)
    {
        LoadoutBooster shield = LoadoutBoosters.All[4];
        TestBattle.Begin(9, before: () =>
        {
            DecodeData.Set(GAMESTATE.ITEM_SHIELD_ICE, 1);
            Rewards.Adjust(shield.Stock, 3 - shield.Owned, TransactionSource.None, null);
            Assert.True(!isBrought || shield.TryTake((int)ShieldType.Ice));
            ItemManager.retryBooster = 1;
        });
        Assert.Equal((true, flown, left), (ItemManager.activeInvi, PlayerController.Instance.shieldType, shield.Owned));
    }

    /// <summary>The loadout takes that one by itself, too.</summary>
    [Fact]
    public void A_ship_that_was_won_after_a_defeat_flies_in_place_of_the_usual_one()
    {
        const int Usual = 5, Won = 3;
        GameManager battle = TestBattle.Begin(15, before: static () =>
        {
            TypicalPlayers.Become(20);
            MGEncryptedData.SetInt("RecordItemStartShip", Usual - 1);
            ItemManager.AddNumSpaceShip(Usual, 1);
        });
        battle.ShowLose();
        ItemManager.retryShip = Won;
        UIGameplay.instance!.ClickReplayLose();
        TestShip.Run(1);
        Assert.Equal((UIUpgradeShip.NameOf(Won, 0), 1), (UILoadout.Instance.txtSpaceship.Value, ExtraShips.Stock(Usual)));
        // It is nothing to be paid for.
        int gold = DecodeData.Get(GAMESTATE.GOLD);
        UIChooseSpaceship.Instance.Show(0);
        TestShip.Run(0.5f);
        Array.Find(UIChooseSpaceship.Instance.choices, static choice => choice.txtName.Value == UIUpgradeShip.NameOf(Won, 0))!.button.Click();
        Assert.Equal((UIUpgradeShip.NameOf(Won, 0), gold), (UILoadout.Instance.txtSpaceship.Value, DecodeData.Get(GAMESTATE.GOLD)));
    }

    [Theory]
    [InlineData(5, 1)]
    [InlineData(1.5f, 0)]
    [InlineData(-1, 0)]
    public void Nobody_fires_from_so_near_that_no_answer_is_left(float above, int bullets)
    {
        TestBattle.Begin();
        LevelManager.Instance.Enabled = false;
        Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", Player.Instance.Transform.Position + new Vector2(2, above));
        (enemy.isFire, enemy.speedBullet, enemy.fireRate) = (true, 3, 101);
        enemy.Fire();
        World.Tick();
        Assert.Equal(bullets, PatternField.Count);
    }
}
