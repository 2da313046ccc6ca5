namespace Vantorix.Tests;

public class TechTests : GameTest
{
    public TechTests() => SessionRunner.EnsureInstance();

    static TechTree.Node Node(int id) => TechTree.Nodes[id];

    /// <summary>Opens the home screen for the first time in a session.</summary>
    static void OpenHomeScreen()
    {
        SessionNotices.HomeVisitCount = 0;
        SessionStart.PrepareProgress();
        Scenes.Load("Home");
        World.RunFrame();
    }

    [Fact]
    public void Levels_beyond_the_promotion_earn_tech_cores_and_the_home_screen_recalculates_their_number()
    {
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 3, 35);
        PlayerHangar.SetSkinLevel(2, 1, 12);
        OpenHomeScreen();
        Assert.Equal(7, TechProgress.GetAvailableCores());
        Assert.False(TechProgress.TryPayStep(Node(1)));
        for (int step = 0; step < TechTree.StepsPerNode; step++)
            Assert.True(TechProgress.TryPayStep(Node(0)));
        Assert.False(TechProgress.TryPayStep(Node(0)));
        int energy = GameNumbers.MaxEnergy;
        Assert.True(TechProgress.TryPayStep(Node(2)));
        Assert.Equal((energy + 5, 3), (GameNumbers.MaxEnergy, TechProgress.GetAvailableCores()));
        Assert.Equal(3.3f, TechProgress.GetStrength(TechId.ShipDamage), 1e-4f);

        SaveData.SetInt(SaveKeys.TechCores, 500);
        OpenHomeScreen();
        Assert.Equal(3, TechProgress.GetAvailableCores());
    }

    [Fact]
    public void Double_click_on_a_tech_upgrades_it_once_and_a_later_click_upgrades_it_again()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, TechProgress.MinPlayerLevel);
        TechProgress.GiveCores(5);
        Scenes.Load("Talent");
        Run(0.5f);
        TalentHelpPopup.Instance.Hide();
        Run(0.5f);
        GameObject.FindAll<TalentScreenTabs>().First().TechTabButton.Click();
        Run(0.5f);
        TechTreeView tree = GameObject.FindAll<TechTreeView>().First();
        Vector2 upgrade = tree.UpgradeButton.GetTapPoint();
        ScriptedInput hand = new();
        Input.Source = hand;
        hand.Click(upgrade);
        hand.Click(upgrade);
        hand.RunSteps();
        Assert.Equal((4, 1), (TechProgress.GetAvailableCores(), TechProgress.GetStepsDone(Node(0))));
        hand.Click(upgrade);
        hand.RunSteps();
        Assert.Equal((3, 2), (TechProgress.GetAvailableCores(), TechProgress.GetStepsDone(Node(0))));
        Assert.EndsWith("2.2%", tree.EffectText.Value);
        // Without cores, the upgrade button is grey.
        Image look = tree.UpgradeButton.GameObject.Get<Image>()!;
        Assert.Equal(0, look.Effects.Grey);
        SaveData.SetInt(SaveKeys.TechCores, 0);
        GameObject.FindAll<TechNodeButton>().First(static item => item.GameObject.Name == "Tech0").Button.Click();
        Assert.True(look.Effects.Grey > 0);
    }

    /// <summary>
    /// If every bullet rolled, the first step would trigger almost constantly, and equipping the expert item, which
    /// sets an interval, would be a downgrade.
    /// </summary>
    [Fact]
    public void Rupture_chance_from_the_tech_tree_is_not_rolled_for_every_bullet()
    {
        SaveData.SetFloat(SaveKeys.TechStats + StoredNames.Get(TechId.CriticalRate), 500);
        BattleManager battle = TestBattle.Begin(12);
        Assert.Equal(1, battle.Stats.WeakSpotChance.Total, 1e-4f);
        battle.Stats.WeakSpotChance.RollChance(1);
        Assert.False(battle.Stats.WeakSpotChance.RollChance(1));
    }

    [Fact]
    public void Debug_command_completes_the_tech_tree_for_free_and_can_undo_it()
    {
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 3, 35);
        OpenHomeScreen();
        Assert.True(TechProgress.TryPayStep(Node(0)));
        int energy = GameNumbers.MaxEnergy;
        HomeTools.SetAllTechs(true);
        OpenHomeScreen();
        Assert.All(TechTree.Nodes, static node => Assert.True(TechProgress.IsDone(node)));
        Assert.Equal(4, TechProgress.GetAvailableCores());
        Assert.True(GameNumbers.MaxEnergy > energy);
        HomeTools.SetAllTechs(false);
        OpenHomeScreen();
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
        ProtectedData.Set($"{SaveKeys.DroneSkinLevel}1{Drones.SkinCount}", 13);
        OpenHomeScreen();
        Assert.Equal(6, TechProgress.GetAvailableCores());
        Rewards.Grant(RewardType.TechCore, 4, TransactionSource.GiftCode, null);
        OpenHomeScreen();
        Assert.Equal(10, TechProgress.GetAvailableCores());
    }
}
