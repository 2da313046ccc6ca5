namespace Vantorix.Tests;

public class TechTests
{
    public TechTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.InitInstance();
    }

    static TechTree.Node Node(int id) => TechTree.Nodes[id];

    /// <summary>For the first time in a run.</summary>
    static void ComeHome()
    {
        ItemManager.countGoHome = 0;
        ItemManager.BeginRun();
        GameStart.Register();
        Scenes.Load("Home");
        World.Tick();
    }

    [Fact]
    public void Levels_beyond_a_promotion_pay_for_the_tree_and_home_settles_the_account()
    {
        DecodeData.Set(GAMESTATE.POWER_UP_SHIP2 + 3, 35);
        ItemManager.SetPowerSkinShip(2, 1, 12);
        ComeHome();
        Assert.Equal(7, TechManager.GetTechPoint());
        Assert.False(TechManager.TryUpgrade(Node(1)));
        for (int step = 0; step < TechTree.Steps; step++)
            Assert.True(TechManager.TryUpgrade(Node(0)));
        Assert.False(TechManager.TryUpgrade(Node(0)));
        int energy = GameNumbers.MAX_ENERGY_TIME;
        Assert.True(TechManager.TryUpgrade(Node(2)));
        Assert.Equal((energy + 5, 3), (GameNumbers.MAX_ENERGY_TIME, TechManager.GetTechPoint()));
        Assert.Equal(3.3f, TechManager.GetTechStat(TechID.SHIP_DAMAGE), 1e-4f);

        MGEncryptedData.SetInt(GAMESTATE.TECH_POINTS, 500);
        ComeHome();
        Assert.Equal(3, TechManager.GetTechPoint());
    }

    [Fact]
    public void A_double_click_takes_one_step_of_the_tree_and_who_goes_on_clicking_the_next()
    {
        DecodeData.Set(GAMESTATE.LEVEL, TechManager.LevelOfTech);
        TechManager.AddCores(5);
        GameStart.Register();
        Scenes.Load("Card");
        TestShip.Run(0.5f);
        UIHelpTalent.Instance.Hide();
        TestShip.Run(0.5f);
        GameObject.FindAll<TechTalentCanvas>().First().techBtn.Click();
        TestShip.Run(0.5f);
        UITech tree = GameObject.FindAll<UITech>().First();
        Vector2 upgrade = tree.btnUpgrade.Place();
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
        // Without cores the next step looks as if it must wait.
        Image look = tree.btnUpgrade.GameObject.Get<Image>()!;
        Assert.Equal(0, look.Effects.Grey);
        MGEncryptedData.SetInt(GAMESTATE.TECH_POINTS, 0);
        GameObject.FindAll<UITechItem>().First(static item => item.GameObject.Name == "Tech0").button.Click();
        Assert.True(look.Effects.Grey > 0);
    }

    /// <summary>Else the first step of that tech is worth more than all others, and who adds the item for it loses.</summary>
    [Fact]
    public void A_researched_chance_to_crack_armour_is_not_tried_for_every_bullet()
    {
        GameManager battle = TestBattle.Begin(12, before: static () => MGEncryptedData.SetFloat(GAMESTATE.TECH_STATS + TechID.CRITICAL_RATE, 500));
        Assert.Equal(1, battle.mod_RuptureChance.total, 1e-4f);
        battle.mod_RuptureChance.Check(1);
        Assert.False(battle.mod_RuptureChance.Check(1));
    }

    [Fact]
    public void Developers_have_all_of_the_tree_at_no_cost_and_take_it_back()
    {
        DecodeData.Set(GAMESTATE.POWER_UP_SHIP2 + 3, 35);
        ComeHome();
        Assert.True(TechManager.TryUpgrade(Node(0)));
        int energy = GameNumbers.MAX_ENERGY_TIME;
        MGDebugHotkey.SetTechs(true);
        ComeHome();
        Assert.All(TechTree.Nodes, static node => Assert.True(TechManager.IsDone(node)));
        Assert.Equal(4, TechManager.GetTechPoint());
        Assert.True(GameNumbers.MAX_ENERGY_TIME > energy);
        MGDebugHotkey.SetTechs(false);
        ComeHome();
        Assert.Equal((0, 0, energy), (TechManager.StepsDone(Node(0)), TechManager.GetTechStat(TechID.SHIP_DAMAGE), GameNumbers.MAX_ENERGY_TIME));
        Assert.True(TechManager.TryUpgrade(Node(0)));
    }

    [Fact]
    public void Every_core_that_a_skin_or_a_gift_has_brought_is_still_there_at_the_next_start()
    {
        ItemManager.SetPowerSkinShip(1, Skins.Merged, 13);
        DecodeData.Set($"{GAMESTATE.SKIN_DRONE_POWER}1{Drones.Skins}", 13);
        ComeHome();
        Assert.Equal(6, TechManager.GetTechPoint());
        Rewards.Grant(TypeRewardAll.TECH_CORE, 4, TransactionSource.GiftCode, null);
        ComeHome();
        Assert.Equal(10, TechManager.GetTechPoint());
    }
}
