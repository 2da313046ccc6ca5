namespace Vantorix.Tests;

/// <summary>
/// Battles against a clan boss. It has health for a whole clan, of which other members may have removed a part.
/// </summary>
public sealed class ClanBossFightTests : GameTest
{
    static BossController StartFight(int kind, long left, bool isEquipped = false, long whole = 10_000)
    {
        ClanBossFight.PayAndStoreFight(
            ClanBossEntry.Free,
            new()
            {
                Boss = new()
                {
                    BossNumber = kind,
                    StartHealth = whole,
                    CurrentHealth = left,
                },
            }
        );
        ActiveBoosters.HasPowerBooster = ActiveBoosters.HasSuperBooster = isEquipped;
        return TestBattle.Begin(scene: "ClanBossBattle").Boss.SharedBoss!;
    }

    /// <summary>The next member must meet a boss with exactly the remaining health, and be able to defeat it.</summary>
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6), InlineData(7)]
    public void Damaged_clan_boss_starts_with_its_remaining_health(int kind)
    {
        BossController boss = StartFight(kind, left: 3_500);
        Assert.InRange(
            boss.ChildParts.Where(static part => !part.IsDead).Sum(static part => part.Health),
            3_400,
            3_600
        );
        Assert.Contains(boss.ChildParts, static part => part is { IsDead: false, IsDormant: false });
        Assert.InRange(boss.GetDamageTakenByParts(), 0, 100);
    }

    /// <summary>The Carrion Fleet is defeated with its core, whatever other parts are left.</summary>
    [Fact]
    public void Nearly_defeated_boss_does_not_die_before_the_player_has_fired()
    {
        BossController boss = StartFight(5, left: 300);
        TheShip.Player!.Protection.ExtendInvulnerability(30);
        Run(2);
        Assert.False(boss.IsDying);
    }

    /// <summary>One ship may need minutes for the last thousandth of the health.</summary>
    [Fact]
    public void Health_bar_of_a_boss_is_not_empty_while_it_is_still_fighting()
    {
        BossController boss = StartFight(1, left: 10_000, whole: 10_000_000);
        Run(1);
        Assert.False(boss.IsDying);
        Assert.InRange(boss.HealthBar!.ScaledFill!.LocalScale.X, 0.01f, 0.05f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Clan_boss_can_be_fought_again_only_if_it_was_not_defeated(bool isFallen)
    {
        StartFight(1, left: 300);
        if (isFallen)
            BattleManager.Instance.RecordWinAndShowResult();
        else
            BattleManager.Instance.RecordLossAndShowResult();
        Run(3);
        BattleScreen screen = BattleScreen.Instance!;
        Assert.Equal(
            !isFallen,
            (isFallen ? screen.ResultButtons.VictoryReplay : screen.ResultButtons.DefeatReplay)!.GameObject.IsActive
        );
    }

    /// <summary>Parts that others have destroyed are removed at the start, and drop nothing.</summary>
    [Fact]
    public void Equipped_boosters_are_not_lost_with_the_parts_that_other_players_have_destroyed()
    {
        BossController boss = StartFight(1, left: 3_500, isEquipped: true);
        Assert.Contains(boss.ChildParts, static part => part.IsDead);
        Assert.Equal((true, true), (ActiveBoosters.HasPowerBooster, ActiveBoosters.HasSuperBooster));
        TheShip.Controller!.Enabled = false;
        TheShip.Player!.Protection.ExtendInvulnerability(30);
        HashSet<int> fallen = [];
        // The boosters drop in addition to the boss's regular pickups, and do not wait for those.
        for (int i = 0; i < 12; i++)
        {
            Run(1);
            fallen.UnionWith(Battlefield.Pickups.OfType<Pickup>().Select(static pickup => pickup.Type));
        }
        Assert.Contains(Pickup.PowerUp, fallen);
        Assert.Contains(Pickup.SuperMode, fallen);
    }

    /// <summary>Helpers fight a single ship, although the boss has health for a whole clan.</summary>
    [Fact]
    public void Helpers_of_a_clan_boss_are_as_tough_as_in_a_fight_against_one_ship()
    {
        BossController boss = StartFight(1, left: 10_000, whole: 10_000_000);
        Run(1);
        Assert.InRange(boss.CalculateHelperHealth(0.1f), 20, 500);
    }

    /// <summary>
    /// Attacks that remove a share of the health. A share of the whole health would equal the damage of a whole clan.
    /// </summary>
    static readonly Dictionary<string, Action<BossController>> AttacksByName = new()
    {
        ["bomb"] = static boss => boss.TakePercentDamage(4),
        ["wave of ship 9"] = static _ =>
        {
            TheShip.Player!.Protection.ExtendInvulnerability(30);
            TheShip.Player.ChangeShipAndLimitPower(9);
            Run(8);
        },
    };

    public static TheoryData<string> AttackNames => [.. AttacksByName.Keys];

    [Theory, MemberData(nameof(AttackNames))]
    public void Attack_deals_no_more_damage_to_a_clan_boss_than_to_a_boss_for_one_ship(string attack)
    {
        BossController boss = StartFight(1, left: 10_000_000, whole: 10_000_000);
        Run(1);
        AttacksByName[attack](boss);
        Assert.InRange(boss.GetDamageTakenByParts(), 1, 1400);
    }

    [Fact]
    public void Clan_boss_loses_no_health_when_a_phase_ends_by_timeout()
    {
        BossController boss = StartFight(7, left: 10_000);
        TheShip.Player!.Protection.ExtendInvulnerability(200);
        Run(45);
        Assert.Equal(1, boss.PhaseIndex);
        Assert.InRange(HealthPlusDamage(boss), 9_900, 10_100);
    }

    /// <summary>
    /// The attackers in this phase are made for one ship. Shooting them down must not cost the boss a third of the
    /// health that a whole clan has to remove.
    /// </summary>
    [Fact]
    public void Clan_boss_loses_no_health_when_a_phase_ends_with_a_saved_convoy()
    {
        BossController boss = StartFight(5, left: 1_000_000, whole: 1_000_000);
        TheShip.Player!.Protection.ExtendInvulnerability(200);
        Run(60);
        Assert.Equal(1, boss.PhaseIndex);
        ConvoyDefenseGame.Instance!.ChangeEnemyStrength(-1);
        Run(1);
        Assert.Equal(2, boss.PhaseIndex);
        Assert.InRange(HealthPlusDamage(boss), 990_000, 1_010_000);
    }

    static float HealthPlusDamage(BossController boss) =>
        boss.ChildParts.Where(static part => !part.IsDead).Sum(static part => part.Health)
        + boss.GetDamageTakenByParts();
}
