namespace Vantorix.Tests;

/// <summary>Expert items whose effects are rarely triggered in play.</summary>
public class RareExpertEffectTests : GameTest
{
    static BattleManager StartBattleWith(ExpertItemId kind, int level = 12)
    {
        TestBattle.EquipExpertItem(kind);
        BattleManager battle = TestBattle.Begin(level);
        Run(0.5f);
        PlayerShip.Instance.CanDie = false;
        return battle;
    }

    [Fact]
    public void Power_converter_shows_its_icon_when_a_ship_pickup_was_missed()
    {
        BattleManager battle = StartBattleWith(ExpertItemId.PowerConverter);
        Pools.Spawn<Pickup>("Pickup", new Vector2(3, -6)).SetType(Pickup.GetTypeForShip(2));
        bool isSeen = false;
        for (int i = 0; i < 60; i++)
        {
            Run(0.1f);
            isSeen |= GameObject.FindFirst<ExpertItemIcon>().Exists();
        }
        Assert.True(isSeen);
    }

    /// <summary>A boss is hit all the time, but its guns can never be silenced.</summary>
    [Fact]
    public void Zorvane_core_is_not_used_up_by_hits_on_a_boss()
    {
        StartBattleWith(ExpertItemId.ZorvaneCore);
        PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
        while (Battlefield.Enemies.Count < 2)
            Run(0.1f);
        Run(5);
        Enemy boss = Battlefield.Enemies[0];
        Enemy helper = Battlefield.Enemies[1];
        boss.IsBossOrPart = true;
        boss.ChangeHealth(-0.01f, DamageType.Projectile);
        helper.ChangeHealth(-0.01f, DamageType.Projectile);
        Assert.Equal((false, true), (boss.Guns.EmpSecondsLeft > 0, helper.Guns.EmpSecondsLeft > 0));
    }

    [Fact]
    public void Scavenger_finds_only_power_pickups()
    {
        BattleManager battle = StartBattleWith(ExpertItemId.Scavenger);
        PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
        PlayerController.Instance.Power.Level = 3;
        GameRandom.Seed(1);
        for (int found = 0; found < 5; )
        {
            Run(1.1f);
            if (Battlefield.Enemies is not [Enemy enemy, ..])
                continue;
            enemy.DropChancePercent = 1;
            battle.ExpertItems.LastDroppedPickup = null;
            enemy.Drops.DropByRules();
            if (!enemy.Drops.IsScavengerDrop)
                continue;
            Assert.Equal(Pickup.PowerUp, battle.ExpertItems.LastDroppedPickup?.Type);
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
            PlayerShip.Instance.Protection.Clear();
            PlayerShip.Instance.TakeHit(null, 0.1f);
            evaded += PlayerShip.Instance.Cloak.IsEvading ? 1 : 0;
            Run(0.1f);
        }
        Assert.InRange(evaded, 1, 19);
    }

    [Fact]
    public void Chronosphere_gives_back_the_booster_that_was_used()
    {
        StartBattleWith(ExpertItemId.Chronoshpere);
        ActiveBoosters.HasShield = true;
        BattleManager.Instance.Hud!.ClickShield();
        Assert.False(ActiveBoosters.HasShield);
        PlayerShip.Instance.Protection.Clear();
        PlayerShip.Instance.CanDie = true;
        PlayerShip.Instance.Die(false);
        Run(5);
        Assert.Equal((true, false), (ActiveBoosters.HasShield, ActiveBoosters.HasBomb));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void As_many_shields_orbit_the_ship_as_its_item_promises(int count)
    {
        TestShip ship = new();
        OrbitalShields.Activate(ship.State.Transform, count);
        Assert.Equal(count, GameObject.FindFirst<ShieldRing>()!.Shields.Count(static shield => shield.IsActiveSelf));
    }
}
