/*
 * Forces expert item effects to happen by setting up the battle state that triggers them. Each
 * test begins with StartBattleWith, then changes the ship, the enemies or the boosters through
 * static instances and runs frames until the effect can be checked. Because the helper makes the
 * ship immortal, a test that needs a death through Die has to allow it again first.
 */
namespace Vantorix.Tests;

/// <summary>Expert items whose effects are rarely triggered in play.</summary>
public class RareExpertEffectTests : GameTest
{
    /// <summary>
    /// The item is equipped before the battle begins, so that the battle starts with it. The ship
    /// cannot die, which keeps stray hits from ending a test early.
    /// </summary>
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
        StartBattleWith(ExpertItemId.PowerConverter);
        Pools.Spawn<Pickup>("Pickup", new Vector2(3, -6)).SetType(Pickup.GetTypeForShip(2));
        // This wait is the whole check: the icon has to appear once the pickup is missed.
        RunUntil(static () => GameObject.FindFirst<ExpertItemIcon>().Exists());
    }

    /// <summary>A boss is hit all the time, but its guns can never be silenced.</summary>
    [Fact]
    public void Zorvane_core_is_not_used_up_by_hits_on_a_boss()
    {
        StartBattleWith(ExpertItemId.ZorvaneCore);
        // Keeps the player's guns silent, so that enemies live long enough for two to gather and
        // no other shot sets off the item.
        PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
        while (Battlefield.Enemies.Count < 2)
            Run(0.1f);
        Run(5);
        Enemy boss = Battlefield.Enemies[0];
        Enemy helper = Battlefield.Enemies[1];
        boss.IsBossOrPart = true;
        // The damage is tiny, so it counts as a hit without destroying the enemy. The boss is hit
        // first: if that used up the item, the helper's guns would keep firing.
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
        // The counter rises only for drops that came from the item. Other drops are skipped, so
        // the loop runs until five of its finds were checked.
        for (int found = 0; found < 5; )
        {
            Run(1.1f);
            if (Battlefield.Enemies is not [Enemy enemy, ..])
                continue;
            enemy.DropChancePercent = 1;
            // Forgets the previous pickup, so that an old one cannot satisfy the check below.
            battle.ExpertItems.LastDroppedPickup = null;
            enemy.Drops.DropByRules();
            if (!enemy.Drops.IsScavengerDrop)
                continue;
            Assert.Equal(Pickup.PowerUp, battle.ExpertItems.LastDroppedPickup?.Type);
            found++;
        }
    }

    [Fact]
    public void Deflector_has_to_recharge_after_each_hit_that_it_evades()
    {
        StartBattleWith(ExpertItemId.Deflector);
        double first = EvadeHit();
        Assert.True(
            EvadeHit() - first >= ExpertItemCatalog.FindInfo(ExpertItemId.Deflector)!.CooldownSeconds.GetForRarity(3)
        );

        // Hits the ship in every frame until it evades, and returns when that was.
        static double EvadeHit()
        {
            // Waits for the current evasion to end. Otherwise, the second call would return at
            // once and measure the same evasion twice.
            RunUntil(static () => !PlayerShip.Instance.Cloak.IsEvading);
            RunUntil(static () =>
            {
                // Any protection left from the previous hit would absorb the next one before the
                // item could react.
                PlayerShip.Instance.Protection.Clear();
                PlayerShip.Instance.TakeHit(null, 0.1f);
                return PlayerShip.Instance.Cloak.IsEvading;
            });
            return Time.Now;
        }
    }

    [Fact]
    public void Chronosphere_gives_back_the_booster_that_was_used()
    {
        StartBattleWith(ExpertItemId.Chronoshpere);
        ActiveBoosters.HasShield = true;
        BattleManager.Instance.Hud!.ClickShield();
        Assert.False(ActiveBoosters.HasShield);
        // The shield that was just used would otherwise keep the ship alive, and the booster is
        // only given back after a death.
        PlayerShip.Instance.Protection.Clear();
        PlayerShip.Instance.CanDie = true;
        PlayerShip.Instance.Die(false);
        Run(5);
        // The bomb was never owned or used, so it has to stay absent. This rules out an item that
        // simply hands out every booster.
        Assert.Equal((true, false), (ActiveBoosters.HasShield, ActiveBoosters.HasBomb));
    }

    [Fact]
    public void Shields_orbit_a_revived_ship_that_carries_phoenix_rise()
    {
        StartBattleWith(ExpertItemId.PhoenixRise);
        TestBattle.LoseShip();
        BattleScreen.Instance!.ReviveDialog.AcceptFree();
        Run(1);
        Assert.All(GameObject.FindFirst<ShieldRing>()!.Shields, static shield => Assert.True(shield.IsActiveSelf));
    }
}
