/*
 * Follows tech cores from the levels and gifts that earn them, through the steps paid in the tech
 * tree, to the bonuses they give. The number of cores is worked out when the home screen opens, so
 * OpenHomeScreen has to run after a change of levels and before the cores are read. OpenTree takes
 * a shorter way: it gives cores directly and opens the tree on the talent screen.
 */
namespace Vantorix.Tests;

public class TechTests : GameTest
{
    public TechTests() => SessionRunner.EnsureInstance();

    static TechTree.Node Node(int id) => TechTree.Nodes[id];

    /// <summary>Opens the home screen for the first time in a session.</summary>
    static void OpenHomeScreen()
    {
        // Zero makes the next visit count as the first one, so a test can have the cores
        // recalculated several times.
        SessionNotices.HomeVisitCount = 0;
        SessionStart.PrepareProgress();
        Scenes.Load("Home");
        World.RunFrame();
    }

    [Fact]
    public void Levels_beyond_the_promotion_earn_tech_cores_and_the_home_screen_recalculates_their_number()
    {
        // Five ship levels and two skin levels above their limits make 7 cores.
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 3, GameNumbers.MaxShipPowerLevelBeforePromotion + 5);
        PlayerHangar.SetSkinLevel(2, 1, GameNumbers.MaxSkinLevelBeforePromotion + 2);
        OpenHomeScreen();
        Assert.Equal(5 + 2, TechProgress.GetAvailableCores());
        // Node 1 is refused while node 0 has no steps. Node 0 then takes exactly StepsPerNode
        // steps, after which node 2 accepts one.
        Assert.False(TechProgress.TryPayStep(Node(1)));
        for (int step = 0; step < TechTree.StepsPerNode; step++)
            Assert.True(TechProgress.TryPayStep(Node(0)));
        Assert.False(TechProgress.TryPayStep(Node(0)));
        int energy = GameNumbers.MaxEnergy;
        Assert.True(TechProgress.TryPayStep(Node(2)));
        Assert.Equal((energy + 5, 3), (GameNumbers.MaxEnergy, TechProgress.GetAvailableCores()));
        Assert.Equal(3.3f, TechProgress.GetStrength(TechId.ShipDamage), 1e-4f);

        // A wrong number in the save must not survive: the home screen arrives at 3 again, from
        // the levels and the paid steps.
        SaveData.SetInt(SaveKeys.TechCores, 500);
        OpenHomeScreen();
        Assert.Equal(3, TechProgress.GetAvailableCores());
    }

    /// <summary>Opens the tech tree at its first tech.</summary>
    static TechTreeView OpenTree(int cores)
    {
        // Level and cores are stored before the scene loads. The help popup is hidden before the
        // tab is clicked, with time to run in between.
        ProtectedData.Set(SaveKeys.CampaignLevel, TechProgress.MinPlayerLevel);
        TechProgress.GiveCores(cores);
        Scenes.Load("Talent");
        Run(0.5f);
        TalentHelpPopup.Instance.Hide();
        Run(0.5f);
        GameObject.FindAll<TalentScreenTabs>().First().TechTabButton.Click();
        Run(0.5f);
        return GameObject.FindAll<TechTreeView>().First();
    }

    [Fact]
    public void Double_click_on_a_tech_upgrades_it_once_and_a_later_click_upgrades_it_again()
    {
        TechTreeView tree = OpenTree(cores: 5);
        TestHangar.DoubleClick(tree.UpgradeButton);
        Assert.Equal((4, 1), (TechProgress.GetAvailableCores(), TechProgress.GetStepsDone(Node(0))));
        // This click must cost one more core, from 4 to 3, although the test adds no wait after
        // the double click.
        tree.UpgradeButton.Click();
        Assert.Equal((3, 2), (TechProgress.GetAvailableCores(), TechProgress.GetStepsDone(Node(0))));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void Upgrade_button_of_a_tech_is_grey_without_cores(int cores, bool isGrey) =>
        Assert.Equal(isGrey, OpenTree(cores).UpgradeButton.GameObject.Get<Image>()!.Effects.Grey > 0);

    /// <summary>
    /// If every bullet rolled, the first step would trigger almost constantly, and equipping the expert item, which
    /// sets an interval, would be a downgrade.
    /// </summary>
    [Fact]
    public void Rupture_chance_from_the_tech_tree_is_not_rolled_for_every_bullet()
    {
        // The stored value raises the chance to 1, so a roll cannot fail by mere bad luck.
        SaveData.SetFloat(SaveKeys.TechStats + StoredNames.Get(TechId.CriticalRate), 500);
        BattleManager battle = TestBattle.Begin(12);
        Assert.Equal(1, battle.Stats.WeakSpotChance.Total, 1e-4f);
        // The first roll uses up the chance for a while, so the second one, made at once, must
        // fail even at a chance of 1.
        battle.Stats.WeakSpotChance.RollChance(1);
        Assert.False(battle.Stats.WeakSpotChance.RollChance(1));
    }

    [Fact]
    public void Debug_command_completes_the_tech_tree_for_free_and_can_undo_it()
    {
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 3, 35);
        OpenHomeScreen();
        Assert.True(TechProgress.TryPayStep(Node(0)));
        // The value to which the undo must return.
        int energy = GameNumbers.MaxEnergy;
        HomeTools.SetAllTechs(true);
        OpenHomeScreen();
        Assert.All(TechTree.Nodes, static node => Assert.True(TechProgress.IsDone(node)));
        // The recount may not charge for techs that were completed for free, so 4 cores remain.
        Assert.Equal(4, TechProgress.GetAvailableCores());
        Assert.True(GameNumbers.MaxEnergy > energy);
        HomeTools.SetAllTechs(false);
        OpenHomeScreen();
        // The undo also clears the step that was paid before the command, and that step can then
        // be paid again.
        Assert.Equal(
            (0, 0, energy),
            (TechProgress.GetStepsDone(Node(0)), TechProgress.GetStrength(TechId.ShipDamage), GameNumbers.MaxEnergy)
        );
        Assert.True(TechProgress.TryPayStep(Node(0)));
    }

    [Fact]
    public void Tech_cores_from_skins_and_gifts_are_still_there_after_a_restart()
    {
        PlayerHangar.SetSkinLevel(1, Skins.MergedSkin, 13);
        // The key ends with drone 1 and the number of its last skin. This skin and the merged ship
        // skin, both at level 13, earn 6 cores together.
        ProtectedData.Set($"{SaveKeys.DroneSkinLevel}1{Drones.SkinCount}", 13);
        OpenHomeScreen();
        Assert.Equal(6, TechProgress.GetAvailableCores());
        // Gifted cores belong to no level, so the recount must add them to the earned ones: 6 + 4
        // = 10.
        Rewards.Grant(RewardType.TechCore, 4, TransactionSource.GiftCode, null);
        OpenHomeScreen();
        Assert.Equal(10, TechProgress.GetAvailableCores());
    }
}
