namespace Vantorix.Tests;

/// <summary>Expert items whose effects are rarely triggered in play.</summary>
public class RareExpertEffectTests
{
    static GameManager StartBattleWith(ExpertItemId kind, int level = 12)
    {
        GameManager battle = TestBattle.Begin(
            level,
            before: () =>
                Inventory.AddItem(
                    new ItemExpert
                    {
                        id = (int)kind,
                        type = 3,
                        shipUsing = 1,
                        slotUsing = 1,
                    },
                    ItemSource.NONE,
                    hack: true
                )
        );
        TestShip.Run(0.5f);
        Player.Instance.canDie = false;
        return battle;
    }

    [Fact]
    public void Power_converter_shows_its_icon_when_a_ship_pickup_was_missed()
    {
        GameManager battle = StartBattleWith(ExpertItemId.PowerConverter);
        Pools.Spawn<BonusController>("Bonus", new Vector2(3, -6)).SetType(BonusController.TypeOfShip(2));
        bool isSeen = false;
        for (int i = 0; i < 60; i++)
        {
            TestShip.Run(0.1f);
            isSeen |= GameObject.FindFirst<ExpertItemIcon>().IsAlive();
        }
        Assert.True(isSeen);
    }

    /// <summary>A boss is hit all the time, but its guns can never be silenced.</summary>
    [Fact]
    public void Zorvane_core_is_not_used_up_by_hits_on_a_boss()
    {
        StartBattleWith(ExpertItemId.ZorvaneCore);
        PlayerController.Instance.shootBanned = true;
        while (GameManager.aliveEnemies.Count < 2)
            TestShip.Run(0.1f);
        TestShip.Run(5);
        Enemy boss = GameManager.aliveEnemies[0];
        Enemy helper = GameManager.aliveEnemies[1];
        boss.boss = true;
        boss.AddHealth(-0.01f, DamageType.Projectile);
        helper.AddHealth(-0.01f, DamageType.Projectile);
        Assert.Equal((false, true), (boss.curEmpDur > 0, helper.curEmpDur > 0));
    }

    [Fact]
    public void Scavenger_finds_only_power_pickups()
    {
        GameManager battle = StartBattleWith(ExpertItemId.Scavenger);
        PlayerController.Instance.shootBanned = true;
        PlayerController.Instance.levelBull = 3;
        Rng.Seed(1);
        for (int found = 0; found < 5; )
        {
            TestShip.Run(1.1f);
            if (GameManager.aliveEnemies is not [Enemy enemy, ..])
                continue;
            enemy.percentBonus = 1;
            battle.lastBonusDropped = null;
            enemy.CheckDropBonus();
            if (!enemy.forceDropPower)
                continue;
            Assert.Equal(BonusController.BULLET_ITEM_INDEX, battle.lastBonusDropped?.type);
            found++;
        }
    }

    [Fact]
    public void Deflector_evades_small_hits_until_it_has_to_recharge()
    {
        StartBattleWith(ExpertItemId.Deflector);
        int evaded = 0;
        for (int i = 0; i < 20; i++)
        {
            Player.Instance.ClearInvulStatus();
            Player.Instance.TakeHit(null, 0.1f);
            evaded += Player.Instance.isEvading ? 1 : 0;
            TestShip.Run(0.1f);
        }
        Assert.InRange(evaded, 1, 19);
    }
}
