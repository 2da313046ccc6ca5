namespace Vantorix.Tests;

public class TechTests
{
    public TechTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.InitInstance();
    }

    static TechTree.Node Node(int id) => TechTree.Nodes[id];

    /// <summary>Opens the home screen for the first time in a session.</summary>
    static void OpenHomeScreen()
    {
        ItemManager.countGoHome = 0;
        ItemManager.StartSession();
        GameStart.Register();
        Scenes.Load("Home");
        World.Tick();
    }

    [Fact]
    public void Levels_beyond_the_promotion_earn_tech_cores_and_the_home_screen_recalculates_their_number()
    {
        DecodeData.Set(SaveKeys.POWER_UP_SHIP2 + 3, 35);
        ItemManager.SetPowerSkinShip(2, 1, 12);
        OpenHomeScreen();
        Assert.Equal(7, TechManager.GetTechPoint());
        Assert.False(TechManager.TryUpgrade(Node(1)));
        for (int step = 0; step < TechTree.Steps; step++)
            Assert.True(TechManager.TryUpgrade(Node(0)));
        Assert.False(TechManager.TryUpgrade(Node(0)));
        int energy = GameNumbers.MAX_ENERGY_TIME;
        Assert.True(TechManager.TryUpgrade(Node(2)));
        Assert.Equal((energy + 5, 3), (GameNumbers.MAX_ENERGY_TIME, TechManager.GetTechPoint()));
        Assert.Equal(3.3f, TechManager.GetTechStat(TechID.SHIP_DAMAGE), 1e-4f);

        MGEncryptedData.SetInt(SaveKeys.TECH_POINTS, 500);
        OpenHomeScreen();
        Assert.Equal(3, TechManager.GetTechPoint());
    }

    [Fact]
    public void Double_click_on_a_tech_upgrades_it_once_and_a_later_click_upgrades_it_again()
    {
        DecodeData.Set(SaveKeys.LEVEL, TechManager.UnlockLevel);
        TechManager.AddCores(5);
        GameStart.Register();
        Scenes.Load("Card");
        TestShip.Run(0.5f);
        UIHelpTalent.Instance.Hide();
        TestShip.Run(0.5f);
        GameObject.FindAll<TechTalentCanvas>().First().techBtn.Click();
        TestShip.Run(0.5f);
        UITech tree = GameObject.FindAll<UITech>().First();
        Vector2 upgrade = tree.btnUpgrade.TapPoint();
        ScriptedInput hand = new();
        Input.Backend = hand;
        hand.Tap(upgrade);
        hand.Tap(upgrade);
        hand.Play();
        Assert.Equal((4, 1), (TechManager.GetTechPoint(), TechManager.StepsDone(Node(0))));
        hand.Tap(upgrade);
        hand.Play();
        Assert.Equal((3, 2), (TechManager.GetTechPoint(), TechManager.StepsDone(Node(0))));
        Assert.EndsWith("2.2%", tree.txtDetail.Value);
        // Without cores, the upgrade button is grey.
        Image look = tree.btnUpgrade.GameObject.Get<Image>()!;
        Assert.Equal(0, look.Effects.Grey);
        MGEncryptedData.SetInt(SaveKeys.TECH_POINTS, 0);
        GameObject.FindAll<UITechItem>().First(static item => item.GameObject.Name == "Tech0").button.Click();
        Assert.True(look.Effects.Grey > 0);
    }

    /// <summary>
    /// If every bullet rolled, the first step would trigger almost constantly, and equipping the expert item, which
    /// sets an interval, would be a downgrade.
    /// </summary>
    [Fact]
    public void Rupture_chance_from_the_tech_tree_is_not_rolled_for_every_bullet()
    {
        GameManager battle = TestBattle.Begin(
            12,
            before: static () => MGEncryptedData.SetFloat(SaveKeys.TECH_STATS + TechID.CRITICAL_RATE, 500)
        );
        Assert.Equal(1, battle.mod_RuptureChance.total, 1e-4f);
        battle.mod_RuptureChance.Check(1);
        Assert.False(battle.mod_RuptureChance.Check(1));
    }

    [Fact]
    public void Debug_command_completes_the_tech_tree_for_free_and_can_undo_it()
    {
        DecodeData.Set(SaveKeys.POWER_UP_SHIP2 + 3, 35);
        OpenHomeScreen();
        Assert.True(TechManager.TryUpgrade(Node(0)));
        int energy = GameNumbers.MAX_ENERGY_TIME;
        MGDebugHotkey.SetTechs(true);
        OpenHomeScreen();
        Assert.All(TechTree.Nodes, static node => Assert.True(TechManager.IsDone(node)));
        Assert.Equal(4, TechManager.GetTechPoint());
        Assert.True(GameNumbers.MAX_ENERGY_TIME > energy);
        MGDebugHotkey.SetTechs(false);
        OpenHomeScreen();
        Assert.Equal(
            (0, 0, energy),
            (TechManager.StepsDone(Node(0)), TechManager.GetTechStat(TechID.SHIP_DAMAGE), GameNumbers.MAX_ENERGY_TIME)
        );
        Assert.True(TechManager.TryUpgrade(Node(0)));
    }

    [Fact]
    public void Tech_cores_from_skins_and_gifts_are_still_there_after_a_restart()
    {
        ItemManager.SetPowerSkinShip(1, Skins.Merged, 13);
        DecodeData.Set($"{SaveKeys.SKIN_DRONE_POWER}1{Drones.SkinCount}", 13);
        OpenHomeScreen();
        Assert.Equal(6, TechManager.GetTechPoint());
        Rewards.Grant(TypeRewardAll.TECH_CORE, 4, TransactionSource.GiftCode, null);
        OpenHomeScreen();
        Assert.Equal(10, TechManager.GetTechPoint());
    }
}
