/*
 * Runs the mini-bosses through whole fights and checks their firing, EMP effects, toughness,
 * elements and special parts. The constructor puts the ship out of the way, fixes the random
 * numbers and selects the mini-boss mode, which has to happen before a test creates a wave. Most
 * tests then let a wave fight for some seconds and look at the bullets in PatternField or at the
 * wave's own objects.
 */
namespace Vantorix.Tests;

public class MiniBossTests : GameTest
{
    readonly TestShip ship;

    public MiniBossTests()
    {
        ship = TestShip.CreateIdle(new Vector2(0, -20));
        GameRandom.Seed(5);
        ship.Battle.Mode = BattleMode.FindByLoadingScene("LoadingMiniBoss")!;
    }

    /// <summary>The others are the same ones in other colours.</summary>
    public static TheoryData<int> DifferentBosses => [.. Enumerable.Range(1, 8)];

    [Theory]
    [MemberData(nameof(DifferentBosses))]
    public void Every_mini_boss_fires_and_its_wave_ends_when_it_is_killed(int number)
    {
        GameObject wave = Templates.Create(MiniBossCatalog.GetWavePath(number));
        // Killing starts only after the first bullet, so a boss that never fires cannot pass.
        RunUntil(static () => PatternField.Count > 0);
        foreach (Enemy enemy in wave.GetAllInChildren<Enemy>())
            enemy.Kill();
        Run(0.2f);
        Assert.False(wave.Exists(), "Its wave stays.");
    }

    [Fact]
    public void EMP_stops_every_mini_boss_from_firing()
    {
        // One slot is enough, since the search only has to show whether any bullet is left.
        BulletHandle[] some = new BulletHandle[1];
        List<int> loud = [];
        for (int number = 1; number <= 8; number++)
        {
            GameObject wave = Templates.Create(MiniBossCatalog.GetWavePath(number));
            Run(5);
            // The EMP lasts 20 seconds, but only 12 pass until the check, so it is in force
            // throughout.
            wave.GetAllInChildren<Enemy>().ForEach(static enemy => enemy.Guns.ApplyEmp(20));
            // Attacks that began before the EMP may finish.
            Run(5);
            PatternField.Clear();
            Run(7);
            // Black holes are pooled objects and not bullets, so they are counted separately.
            if (PatternField.FindInCircle(Vector2.Zero, 30, some) > 0 || Pools.CountInUse("Enemies/BlackHole") > 0)
                loud.Add(number);
            // The next boss must start on a field without this one, and the extra frame completes
            // the removal.
            wave.Destroy();
            World.RunFrame();
        }
        Assert.Empty(loud);
    }

    /// <summary>Otherwise an EMP every few seconds would leave the boss nearly harmless.</summary>
    [Fact]
    public void Mini_boss_keeps_a_skill_that_is_due_during_an_EMP_and_uses_it_afterwards()
    {
        GameObject wave = Templates.Create(MiniBossCatalog.GetWavePath(8));
        Run(4);
        wave.GetInChildren<Enemy>()!.Guns.ApplyEmp(10);
        // Lasts as long as the EMP. The field is then cleared, so bullets found a second later
        // were fired after it ended.
        Run(10);
        PatternField.Clear();
        Run(1);
        Assert.NotEqual(0, PatternField.Count);
    }

    /// <summary>
    /// The squad's description promises help when a boss appears, and the game calls mini-bosses bosses, too.
    /// </summary>
    [Fact]
    public void Magic_pilot_squad_activates_the_safe_zone_against_mini_bosses_as_well()
    {
        BattleScreen.Instance!.ActivePilotSquad = (int)PilotSquad.Magic;
        // Switched off first, so that an active ring can only come from the boss's arrival.
        ship.State.SafeZone.Ring!.SetActive(false);
        Templates.Create(MiniBossCatalog.GetWavePath(1));
        Run(0.1f);
        Assert.True(ship.State.SafeZone.Ring.IsActive);
    }

    /// <summary>
    /// Firepower that could kill it in five seconds takes at least ten, so that the player gets to know the boss.
    /// </summary>
    [Theory]
    [InlineData(1)] // twins
    [InlineData(2)]
    public void Mini_boss_survives_a_strong_ship_for_at_least_ten_seconds(int number)
    {
        List<Enemy> parts = Templates.Create(MiniBossCatalog.GetWavePath(number)).GetAllInChildren<Enemy>();
        Run(1.1f);
        int seconds = 0;
        // Ends at 60 seconds at the latest, which is above the accepted 25, so a boss that cannot
        // be killed fails too.
        for (; seconds < 60 && parts.Exists(static part => part.Exists() && part.Health > 0); seconds++)
        {
            // Parts that are already gone are skipped. For the twins, each one takes a fifth of
            // its own health per second.
            parts
                .FindAll(static part => part.Exists())
                .ForEach(static part => part.ChangeHealth(-part.MaxHealth / 5, DamageType.ShieldPiercing));
            Run(1);
        }
        Assert.InRange(seconds, 10, 25);
    }

    /// <summary>The battle changes a boss's health after creating it, and then applies its settings again.</summary>
    [Fact]
    public void Mini_boss_with_an_element_has_only_one_breath_after_its_settings_are_applied_twice()
    {
        BossVariant wave = Templates.Create(MiniBossCatalog.GetWavePath(12)).Get<BossVariant>()!;
        wave.BreathElement = MiniBossStages.GetElement(12);
        wave.CreateOrUpdateBoss();
        wave.CreateOrUpdateBoss();
        Run(0.1f);
        // The whole list is compared, so a second breath fails just as a wrong element does.
        Assert.Equal([ElementType.Fire], wave.GetAllInChildren<BossBreath>().Select(static breath => breath.Element));
    }

    [Fact]
    public void Lightning_of_the_twins_ends_with_the_death_of_one_of_them()
    {
        MiniBossTwins twins = Templates.Create("Bosses/MiniTwins").GetInChildren<MiniBossTwins>()!;
        // Both bolts must be burning when the twin dies, or their end would prove nothing.
        RunUntil(() => twins.Bolt1.IsActive && twins.Bolt2.IsActive);
        twins.Twin1.Kill();
        Run(0.1f);
        Assert.False(twins.Bolt2.IsActive || twins.JoiningLightning.IsActive);
        // Long enough for further attacks: the surviving twin must not even give a warning for a
        // new bolt.
        Run(10);
        Assert.False(twins.Bolt2.IsActive || twins.Warning2.IsActive);
    }

    [Fact]
    public void Meteorite_boss_sheds_pieces_in_proportion_to_its_lost_health()
    {
        GameObject wave = Templates.Create("Bosses/MiniMeteorite");
        MiniBossMeteorite meteor = wave.GetInChildren<MiniBossMeteorite>()!;
        Run(1.1f);
        meteor.Enemy.SetHealth(meteor.Enemy.MaxHealth * 0.4f);
        Run(1.1f);
        // With 60 percent of the health lost, three pieces remain, and the counter must agree with
        // the pieces that are still active.
        Assert.Equal((3, 3), (meteor.PiecesLeft, meteor.Pieces.Count(static piece => piece.IsActive)));
    }
}
