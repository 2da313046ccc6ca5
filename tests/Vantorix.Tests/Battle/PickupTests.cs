namespace Vantorix.Tests;

public class PickupTests
{
    static BonusController Drop(int kind, int skin = -1, float x = 0)
    {
        BonusController pickup = Pools.Spawn<BonusController>("Bonus", new Vector2(x, 3));
        pickup.SetType(kind, skin);
        return pickup;
    }

    [Fact]
    public void Each_kind_of_pickup_has_the_effect_that_it_shows()
    {
        TestBattle.Begin();
        PlayerController ship = PlayerController.Instance;
        ship.levelBull = ship.levelBulletSave = 0;
        Drop(BonusController.BULLET_ITEM_INDEX).ApplyBonus();
        Assert.Equal(1, ship.levelBull);
        Drop(BonusController.TWIN_POWER).ApplyBonus();
        Assert.Equal(3, ship.levelBull);
        Drop(BonusController.TypeOfShip(3), skin: 3).ApplyBonus();
        Assert.Equal((ShipIndex.Ship3, 3), (ship.typeBull, ItemManager.SkinOf(3)));
        Drop(BonusController.SUPER_ITEM_INDEX).ApplyBonus();
        Assert.True(ship.super);
        Assert.Empty(GameManager.Instance.droppingBonuses);
    }

    /// <summary>Players shoot enemies with a gift icon first, so the booster has to wait for another enemy.</summary>
    [Fact]
    public void Booster_does_not_replace_the_gift_that_an_enemy_carries()
    {
        GameManager battle = TestBattle.Begin(12, before: static () => ItemManager.powerUp = true);
        (int Dropped, bool IsOwed) Kill(DropBonusEnemy gift)
        {
            Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", new Vector2(0, 4));
            enemy.SetInfo(
                new()
                {
                    hp = 10,
                    speedBullet = 4,
                    typeEnemy = 3,
                    dropBonusEnemy = gift,
                }
            );
            enemy.StartNew(0, 0);
            enemy.TakePureDamage(10);
            return (battle.droppingBonuses.Count, ItemManager.powerUp);
        }
        Assert.Equal((1, true), Kill(DropBonusEnemy.bullet));
        Assert.Equal((2, false), Kill(DropBonusEnemy.normal));
    }

    [Fact]
    public void Pickup_stays_within_reach_and_flies_into_the_ship()
    {
        TestBattle.Begin();
        BonusController pickup = Drop(BonusController.BULLET_ITEM_INDEX, x: 3.8f);
        Assert.Equal(3.6f, pickup.Transform.Position.X);
        int power = PlayerController.Instance.levelBull;
        pickup.MoveToPlayer();
        TestShip.Run(2);
        Assert.Equal((power + 1, false), (PlayerController.Instance.levelBull, pickup.GameObject.Active));
    }

    /// <summary>Also when it is reused from the pool. It is drawn before its first update.</summary>
    [Theory]
    [InlineData("Bonus")]
    [InlineData("BonusGold")]
    public void Pickup_starts_invisibly_small_and_grows(string drop)
    {
        TestBattle.Begin();
        for (int life = 0; life < 2; life++)
        {
            GameObject pickup = Pools.Spawn(drop, new Vector2(0, 4));
            Transform look = pickup.Transform.Find("Look")!;
            Assert.Equal(0, look.LocalScale.Y);
            TestShip.Run(0.3f);
            Assert.InRange(look.LocalScale.Y, 0.9f, 1.1f);
            Pools.Despawn(pickup);
        }
    }

    /// <summary>Pickups jump sideways, and some come from enemies that are just leaving the field.</summary>
    [Theory]
    [InlineData("BonusQuest", 2.6f)]
    [InlineData("BonusEvolve", -2.6f)]
    [InlineData("BonusLucky", 4.6f)]
    [InlineData("UniverseX/Pickups/Health", 2.6f)]
    public void Pickups_fall_to_a_place_that_the_ship_can_reach(string drop, float x)
    {
        TestBattle.Begin(30);
        GameObject[] fallen = [.. Enumerable.Range(0, 20).Select(_ => Pools.Spawn(drop, new Vector2(x, 3)))];
        foreach (GameObject thing in fallen)
            thing.Get<ItemUniverseXLucky>()?.Jump(0);
        TestShip.Run(2);
        Assert.All(fallen, static thing => Assert.InRange(thing.Transform.Position.X, -3.5f, 3.5f));
    }

    [Fact]
    public void Refused_ship_drop_does_not_restart_the_cooldown()
    {
        TestBattle.Begin();
        GameContext.Instance.lastSpawnShipTime = (float)Time.UnscaledNow - 7.1f;
        Assert.True(BonusController.IsDropBonusTimePass(0, false));
        float last = GameContext.Instance.lastSpawnShipTime;
        Assert.False(BonusController.IsDropBonusTimePass(1, false));
        Assert.Equal(last, GameContext.Instance.lastSpawnShipTime);
    }

    /// <summary>Battles without a window take only seconds of real time.</summary>
    [Fact]
    public void Cooldown_of_ship_drops_uses_battle_time_however_fast_the_battle_runs()
    {
        TestBattle.Begin();
        TestShip.Run(2);
        Assert.False(BonusController.IsDropBonusTimePass(0, false));
        TestShip.Run(7);
        Assert.True(BonusController.IsDropBonusTimePass(0, false));
    }

    /// <summary>Seconds between two drops of ships, super mode and power.</summary>
    [Theory]
    [InlineData(0, 5, 10, 1.5f)]
    [InlineData(15, 8, 13, 2.5f)]
    [InlineData(100, 10, 15, 3)]
    public void Drop_cooldowns_in_matches_are_longer_for_players_who_have_won_much_today(
        int won,
        float ship,
        float super,
        float power
    )
    {
        TestBattle.Begin(scene: "MultiPlayerGame", before: () => BetWinnings.AddResult(won, BetType.Crystal));
        GameContext last = GameContext.Instance;
        bool Drops(int kind, float after)
        {
            last.lastSpawnShipTime =
                last.lastSpawnSuperTime =
                last.lastSpawnBonusTime =
                    (float)Time.UnscaledNow - after;
            return BonusController.IsDropBonusTimePass(kind, false);
        }
        Assert.All(
            [
                (BonusController.TypeOfShip(1), ship),
                (BonusController.SUPER_ITEM_INDEX, super),
                (BonusController.BULLET_ITEM_INDEX, power),
            ],
            ((int Kind, float Gap) drop) =>
                Assert.Equal((false, true), (Drops(drop.Kind, drop.Gap - 0.1f), Drops(drop.Kind, drop.Gap + 0.1f)))
        );
    }

    [Fact]
    public void Both_parts_collected_one_after_the_other_create_the_merged_ship()
    {
        TestBattle.Begin();
        GameManager.Instance.ShipMergeOwned.Add(15);
        Drop(BonusController.TypeOfShip(1)).ApplyBonus();
        Assert.Equal(ShipIndex.Ship1, PlayerController.Instance.typeBull);
        Assert.Equal((15, 0, 9), BonusController.MergeOf(0));
        Drop(BonusController.TypeOfShip(10)).ApplyBonus();
        Assert.Equal(14, PlayerController.Instance.typeBull);
    }

    [Fact]
    public void Pilot_bubble_shows_the_icon_and_amount_of_what_was_found()
    {
        TestBattle.Begin();
        UIShipTalk.ShowTalk(Rewards.Icon(TypeRewardAll.PIECE), 1);
        UIShipTalk talk = GameObject.FindFirst<UIShipTalk>()!;
        Assert.Equal("x1", talk.txtValueLucky.Value);
        UIShipTalk.ShowTalk(Rewards.Icon(TypeRewardAll.GOLD), 1500);
        Assert.Equal(("1,500", true), (talk.txtValueLucky.Value, talk.popupTalk.Active));
        TestShip.Run(3.2f);
        Assert.False(talk.popupTalk.Active);
    }

    [Theory]
    [InlineData("Level", 3, TypeRewardAll.ITEM_LIFE, true)]
    [InlineData("Level", 4, TypeRewardAll.ITEM_SHIELD, true)]
    [InlineData("GameTournament", 4, TypeRewardAll.ITEM_SHIELD, false)]
    public void Lucky_life_or_shield_goes_to_the_stock_if_the_player_has_one_or_cannot_use_it(
        string scene,
        int kind,
        TypeRewardAll good,
        bool hasOne
    )
    {
        TestBattle.Begin(40, scene);
        ItemManager.life = ItemManager.activeInvi = hasOne;
        int owned = Rewards.Owned(good);
        ItemLuckyController lucky = Pools.Spawn<ItemLuckyController>("BonusLucky", new Vector2(0, 3));
        lucky.typeLucky = kind;
        lucky.Collect();
        Assert.Equal(owned + 1, Rewards.Owned(good));
        Assert.Equal([good], UIGameplay.instance!.foundInBattle);
    }

    /// <summary>It leaves the screen after a short time.</summary>
    [Fact]
    public void Every_ship_can_destroy_the_prize_enemy_by_staying_below_it() =>
        Assert.All(
            Enumerable.Range(1, GameNumbers.MAX_SHIP),
            static ship =>
            {
                TestBattle.Begin(30, before: static () => TypicalPlayers.SetUpPlayer(30));
                LevelManager.Instance.Enabled = Player.Instance.canDie = false;
                Player.Instance.ChangePlayer(ship - 1);
                PlayerController.Instance.levelBull = PlayerController.Instance.levelBulletSave = 4;
                TestShip.Run(1);
                Enemy prize = Pools.Spawn<Enemy>("EnemyLucky", new Vector2(0, 5));
                World.Tick();
                while (prize.GameObject.Active && prize.hp > 0)
                {
                    float before = prize.Transform.Position.X;
                    World.Tick();
                    // Aim a little ahead of the enemy.
                    float ahead = 20 * (prize.Transform.Position.X - before);
                    PlayerController.Instance.Transform.Position = new Vector2(prize.Transform.Position.X + ahead, -1);
                }
                Assert.True(prize.hp <= 0, $"ship {ship}: {prize.hp} of {prize.maxHp} left");
            }
        );

    [Fact]
    public void Prize_enemy_enters_from_outside_the_screen_every_time()
    {
        TestBattle.Begin(30);
        LevelManager.Instance.Enabled = false;
        for (int time = 0; time < 2; time++)
        {
            GameObject prize = Pools.Spawn("EnemyLucky", new Vector2(0, 5));
            Assert.True(prize.Transform.Position.X < -4.2f);
            TestShip.Run(0.1f);
            Assert.True(prize.Transform.Position.X < -4.2f);
            Pools.Despawn(prize);
        }
    }

    /// <summary>Its endurance only resists continuous fire.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Bomb_or_headshot_destroys_the_prize_enemy(bool isHeadshot)
    {
        TestBattle.Begin(30);
        LevelManager.Instance.Enabled = false;
        PlayerController.Instance.shootBanned = true;
        // Its health depends on the player's ship, and is highest against the last one.
        Player.Instance.ChangePlayer(GameNumbers.MAX_SHIP - 1);
        Enemy prize = Pools.Spawn<Enemy>("EnemyLucky", new Vector2(0, 5));
        World.Tick();
        if (isHeadshot)
            prize.TakeHeadshot();
        else
            ItemInGamePlay.Instance.BoomClick(isFree: true);
        TestShip.Run(1.1f);
        Assert.True(prize.hp <= 0);
    }

    [Fact]
    public void Merged_ship_that_was_deselected_in_the_hangar_is_not_created()
    {
        TestBattle.Begin(before: static () => ItemManager.SetShipUsePvP(15, 0));
        GameManager.Instance.ShipMergeOwned.Add(15);
        Drop(BonusController.TypeOfShip(1)).ApplyBonus();
        Drop(BonusController.TypeOfShip(10)).ApplyBonus();
        Assert.Equal(ShipIndex.Ship10, PlayerController.Instance.typeBull);
    }
}
