namespace Vantorix.Tests;

public class TalentTests
{
    public TalentTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        MGEncryptedData.SetInt("FirstShowTalent", 1);
    }

    static TalentManager Open()
    {
        Scenes.Load("Card");
        Run(0.1f);
        return TalentManager.instance!;
    }

    static void Run(float seconds)
    {
        for (int i = 0; i < seconds * 60; i++)
            World.Tick();
    }

    [Fact]
    public void Each_player_level_allows_one_talent_upgrade_which_is_saved_before_its_animation_ends()
    {
        int price = ItemManager.GetTalentUpgradeCost();
        DecodeData.Set(SaveKeys.GOLD, 100000);
        TalentManager screen = Open();
        screen.ClickUpgrade();
        screen.ClickUpgrade();
        // The game closes while the highlight is still running.
        Run(0.5f);
        TestProfile.Restart();
        Assert.Equal((1, 100000 - price), (ItemManager.GetTalentUpgraded(), DecodeData.Get(SaveKeys.GOLD)));
        // The player is at level 1, which allows only one upgrade.
        Open().ClickUpgrade();
        Assert.Equal(1, ItemManager.GetTalentUpgraded());
    }

    /// <summary>The highlight runs over all talents and stops at the one whose details are shown.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData(5)]
    public void Highlight_runs_over_the_talents_when_the_screen_opens_until_the_player_selects_one(int? pressed)
    {
        TalentManager screen = Open();
        HashSet<UITalentItem> lit = [];
        if (pressed is { } talent)
            screen.ClickSelectTalent(talent);
        for (int i = 0; i < 90; i++)
        {
            World.Tick();
            lit.Add(Assert.Single(screen.talentItem, static item => item.select.ActiveSelf));
        }
        Assert.Equal(
            Localizer.Localize(
                Talent.Of(Array.FindIndex(screen.talentItem, static item => item.select.ActiveSelf)).NameKey
            ),
            screen.txtName.Value
        );
        Assert.Equal(pressed == null, lit.Count > 6);
    }

    [Fact]
    public void Card_raises_its_talent_exactly_to_the_level_that_belongs_to_the_card()
    {
        foreach (
            TypeRewardAll card in Enum.GetValues<TypeRewardAll>()
                .Where(static id => id.ToString().StartsWith("CARD_", StringComparison.Ordinal))
        )
        {
            MGEncryptedData.DeleteAll(false);
            Rewards.Grant(card, 1, TransactionSource.GiftCode, null);
            string kind = Assert.Single(FeatureCards.All, static kind => DecodeData.Get(kind.Key) > 0).Key;
            (TalentID talent, int level) = ItemManager.TalentOfCard(kind, DecodeData.Get(kind));
            Assert.Equal((card, level), (card, ItemManager.GetTalentLevel(talent)));
        }
    }

    [Fact]
    public void Random_talent_upgrades_prefer_low_levels_and_skip_complete_talents()
    {
        for (int talent = 0; talent < 12; talent++)
            ItemManager.SetTalentLevel(
                (TalentID)talent,
                talent switch
                {
                    0 => 3,
                    1 => 5,
                    _ => 12,
                },
                TalentSource.Spin,
                null
            );
        Rng.Seed(1);
        int[] drawn = [.. Enumerable.Range(0, 3000).Select(static _ => TalentManager.GetRandomTalent())];
        Assert.Equal([0, 1], drawn.Distinct().Order());
        Assert.InRange(drawn.Count(static talent => talent == 0), 2100, 2400);
    }

    [Fact]
    public void Description_of_a_talent_matches_its_effect_in_battle()
    {
        TalentID[] talents = [TalentID.SLOW_ENEMY, TalentID.SLOW_BULLET, TalentID.EVOLVE_TIME];
        TestShip ship = new();
        foreach (TalentID talent in talents)
            ItemManager.SetTalentLevel(talent, 12, TalentSource.Spin, null);
        ship.Battle.talentEvolveValue = GameNumbers.VALUE_TALENT_EVOLVE_TIME[^1];
        ItemManager.evolveLevel[ShipIndex.Ship1] = 1;
        ship.State.QueueEvolve(false);
        Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", new(0, 4));
        World.Tick();
        Assert.Equal(
            talents.Select(static talent => Talent.Of((int)talent).Values[^1]),
            [100 * enemy.eFly!.speedEnemySlow, 100 * enemy.speedSlowPer, ship.State.cardEvolveTime]
        );
    }

    /// <summary>
    /// The boss of a planet counts as a small one. Large bosses lose a share of their health instead.
    /// </summary>
    [Fact]
    public void Bomb_talent_also_increases_the_damage_to_small_bosses()
    {
        static float Lost(float talent)
        {
            TestShip ship = new();
            GameStart.Register();
            ship.Battle.talentBombValue = talent;
            Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", new(0, 4));
            enemy.SetInfo(new() { hp = 10_000, typeEnemy = 3 });
            enemy.StartNew(0, 0);
            ship.Controller.Enabled = false;
            ItemInGamePlay.Instance.BoomClick(true);
            TestShip.Run(1.5f);
            return 10_000 - enemy.hp;
        }
        Assert.Equal(1.25f, Lost(25) / Lost(0), 1e-3f);
    }

    [Fact]
    public void Talent_and_pilot_skill_for_lucky_ships_raise_the_chance_of_finding_the_best_ship()
    {
        static int Found(int talent, float pilots)
        {
            TestBattle.Begin(before: () =>
                ItemManager.SetTalentLevel(TalentID.LUCKY_SHIP, talent, TalentSource.Spin, null)
            );
            PilotManager.Instance.pilotIndex[(int)PilotSkill.INCREASE_STRONG_SHIP] = pilots;
            Rng.Seed(1);
            return Enumerable
                .Range(0, 5000)
                .Count(static _ =>
                {
                    // Pretend that the last ship was dropped long ago.
                    GAMESTATE.timePreviousDropShip = -1;
                    GAMESTATE.listTimeDropShip[ShipIndex.Ship10] = 0;
                    return new RandomBonusManager([.. Enumerable.Repeat(1, 10)]).GetRandomShip(1) == 10;
                });
        }
        int usual = Found(0, 0);
        Assert.All([Found(12, 0), Found(0, 20)], found => Assert.InRange(found / (float)usual, 1.1f, 1.25f));
    }

    [Theory]
    [InlineData(150, 150, 3, 1)]
    [InlineData(150, 149, 3, 0)]
    [InlineData(149, 150, 3, 0)]
    [InlineData(150, 150, 2, 0)]
    public void Power_up_talent_requires_crystals_and_stars_and_a_minimum_level_of_all_other_talents(
        int crystals,
        int stars,
        int others,
        int level
    )
    {
        DecodeData.Set(SaveKeys.CRYSTAl, crystals);
        for (int passed = 1; passed <= stars / 3 + 1; passed++)
            DecodeData.Set(SaveKeys.PASS_CAMPAIGN + passed, Math.Clamp(stars - 3 * (passed - 1), 0, 3));
        DecodeData.Set(SaveKeys.LEVEL, 50);
        for (int talent = 0; talent < 12; talent++)
            ItemManager.SetTalentLevel((TalentID)talent, talent == 5 ? others : 3, TalentSource.Spin, null);
        Open().ClickSelectTalent((int)TalentID.POWER_UP);
        UITalentPowerUp.Instance.ClickUpgrade();
        Assert.Equal(
            (level, crystals - 150 * level),
            (ItemManager.GetTalentLevel(TalentID.POWER_UP), DecodeData.Get(SaveKeys.CRYSTAl))
        );
    }
}
