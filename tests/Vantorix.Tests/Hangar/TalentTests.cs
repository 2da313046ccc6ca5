/*
 * Checks how talent levels rise, through gold, cards, random draws and crystals, and what they
 * change in battle. Tests of the screen go through Open, which loads the Talent scene and lets it
 * run for a moment. The battle tests set levels with TalentLevels.Set and compare level 12 with
 * level 0. Draws that are counted start from a fixed seed, so that their narrow ranges hold in
 * repeated runs.
 */
namespace Vantorix.Tests;

public class TalentTests : GameTest
{
    public TalentTests() => SaveData.SetInt("FirstShowTalent", 1);

    static TalentScreen Open()
    {
        Scenes.Load("Talent");
        Run(0.1f);
        return TalentScreen.Instance!;
    }

    [Fact]
    public void Each_player_level_allows_one_talent_upgrade_which_is_saved_before_its_animation_ends()
    {
        // Read before the click, so that it is the price of the first level even if training
        // changes it.
        int price = TalentLevels.GetTrainingGold();
        ProtectedData.Set(SaveKeys.Gold, 100000);
        TalentScreen screen = Open();
        screen.ClickUpgrade();
        // No frame runs between the two clicks, yet only one upgrade may be made and paid for.
        screen.ClickUpgrade();
        // The game closes while the highlight is still running.
        Run(0.5f);
        TestProfile.Restart();
        Assert.Equal((1, 100000 - price), (TalentLevels.CountTrainedLevels(), ProtectedData.Get(SaveKeys.Gold)));
        // The player is at level 1, which allows only one upgrade.
        Open().ClickUpgrade();
        Assert.Equal(1, TalentLevels.CountTrainedLevels());
    }

    /// <summary>The highlight runs over all talents and stops at the one whose details are shown.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData(TalentId.SlowBullets)]
    public void Highlight_runs_over_the_talents_when_the_screen_opens_until_the_player_selects_one(TalentId? pressed)
    {
        TalentScreen screen = Open();
        HashSet<TalentButton> lit = [];
        if (pressed is { } talent)
            screen.ClickTalentButton(talent);
        // In each of the 90 frames exactly one button must be marked. A button that is marked
        // again counts once in the set. After the player selects a talent, the mark may touch six
        // different buttons at most.
        for (int i = 0; i < 90; i++)
        {
            World.RunFrame();
            lit.Add(Assert.Single(screen.TalentButtons, static item => item.SelectionMark.IsActiveSelf));
        }
        // The index of the marked button is cast to a TalentId, so the buttons must stand in the
        // order of the enum.
        Assert.Equal(
            Localizer.Localize(
                Talent
                    .Of((TalentId)Array.FindIndex(screen.TalentButtons, static item => item.SelectionMark.IsActiveSelf))
                    .NameKey
            ),
            screen.NameText.Value
        );
        Assert.Equal(pressed == null, lit.Count > 6);
    }

    [Fact]
    public void Card_raises_its_talent_exactly_to_the_level_that_belongs_to_the_card()
    {
        foreach (
            RewardType card in Enum.GetValues<RewardType>()
                .Where(static id => StoredNames.Get(id).StartsWith("CARD_", StringComparison.Ordinal))
        )
        {
            // Removes the card granted in the previous pass. Otherwise more than one card key
            // would be above zero and Assert.Single would fail.
            SaveData.DeleteAll(false);
            Rewards.Grant(card, 1, TransactionSource.GiftCode, null);
            string kind = Assert.Single(TalentCards.All, static kind => ProtectedData.Get(kind.Key) > 0).Key;
            (TalentId talent, int level) = TalentLevels.GetCardTalent(kind, ProtectedData.Get(kind));
            // The card is part of both tuples only so that a failure names it.
            Assert.Equal((card, level), (card, TalentLevels.Get(talent)));
        }
    }

    [Fact]
    public void Random_talent_upgrades_prefer_low_levels_and_skip_complete_talents()
    {
        // Level 12 completes a talent, so only SuperTime at level 3 and ShieldTime at level 5 can
        // still be drawn.
        foreach (TalentId talent in TalentLevels.Trained)
            TalentLevels.Set(
                talent,
                talent switch
                {
                    TalentId.SuperTime => 3,
                    TalentId.ShieldTime => 5,
                    _ => 12,
                },
                TalentSource.Spin,
                null
            );
        GameRandom.Seed(1);
        TalentId[] drawn = [.. Enumerable.Range(0, 3000).Select(static _ => TalentScreen.PickTalent())];
        Assert.Equal([TalentId.SuperTime, TalentId.ShieldTime], drawn.Distinct().Order());
        // The talent with the lower level must get 70 to 80 percent of the 3000 draws.
        Assert.InRange(drawn.Count(static talent => talent == TalentId.SuperTime), 2100, 2400);
    }

    /// <summary>Small bosses lose a share of their health instead of a fixed amount.</summary>
    [Fact]
    public void Bomb_talent_also_increases_the_damage_to_small_bosses()
    {
        // Returns the health that a small boss loses to one bomb. The controller is switched off
        // so that shots of the ship add nothing, and the bomb gets 1.5 seconds to take effect.
        static float Lost(int talentLevel)
        {
            TestShip ship = new();
            TalentLevels.Set(TalentId.BombDamage, talentLevel, TalentSource.None, null);
            Enemy boss = TestBattle.AddEnemy(new(0, 4), 10_000);
            boss.Endurance = new BossEndurance(seconds: 20, copies: 1);
            ship.Controller.Enabled = false;
            BombAndShield.Instance.DetonateBomb(true);
            Run(1.5f);
            return 10_000 - boss.Health;
        }
        // Dividing by the loss at level 0 leaves only the factor of the talent: a bonus of 20
        // percent would have to give a ratio of 1.2.
        Assert.Equal(1 + Talent.Of(TalentId.BombDamage).GetBonus(12) / 100, Lost(12) / Lost(0), 1e-3f);
    }

    [Fact]
    public void Talent_and_pilot_skill_for_lucky_ships_raise_the_chance_of_finding_the_best_ship()
    {
        // Counts how often ship 10 comes out of 5000 draws. A new player and the same seed make
        // the calls comparable. The pilot bonus is set after the battle begins, on the
        // PilotManager that belongs to it.
        static int Found(int talent, float pilots)
        {
            TestProfile.CreatePlayer();
            TalentLevels.Set(TalentId.LuckyShip, talent, TalentSource.Spin, null);
            TestBattle.Begin();
            PilotManager.Instance.SkillBonuses[(int)PilotSkill.StrongShipDrop] = pilots;
            GameRandom.Seed(1);
            return Enumerable
                .Range(0, 5000)
                .Count(static _ =>
                {
                    // Pretend that the last ship was dropped long ago.
                    BattleDrops.LastShipDropTime = -1;
                    BattleDrops.ShipDropTimes[10] = 0;
                    return new RandomShipPicker([.. Enumerable.Repeat(true, 10)]).PickShipToDrop(1) == 10;
                });
        }
        int usual = Found(0, 0);
        // Talent and pilot skill are tested one at a time, and either alone must raise the count
        // by 10 to 25 percent.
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
        ProtectedData.Set(SaveKeys.Crystals, crystals);
        // Spreads the stars over the levels, at most three on each. For 149 stars there are 50
        // passes: 49 levels get 3 and the last gets 2. For 150 stars a 51st pass stores 0.
        for (int passed = 1; passed <= stars / 3 + 1; passed++)
            ProtectedData.Set(SaveKeys.LevelStars + passed, Math.Clamp(stars - 3 * (passed - 1), 0, 3));
        ProtectedData.Set(SaveKeys.CampaignLevel, 50);
        // Only SlowBullets takes the tested level while the rest have 3, so a single talent below
        // the minimum must block the upgrade.
        foreach (TalentId talent in TalentLevels.Trained)
            TalentLevels.Set(talent, talent == TalentId.SlowBullets ? others : 3, TalentSource.Spin, null);
        Open().ClickTalentButton(TalentId.PowerUp);
        PowerUpTalentPopup.Instance.ClickUpgrade();
        // The upgrade costs 150 crystals, and a refused one must cost none.
        Assert.Equal(
            (level, crystals - 150 * level),
            (TalentLevels.Get(TalentId.PowerUp), ProtectedData.Get(SaveKeys.Crystals))
        );
    }
}
