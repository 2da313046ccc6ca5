/*
 * Checks that hints about boss rules wait their turn and wait for a living ship. Both tests begin
 * a real battle, let eight seconds pass, and then request hints through FirstTimeHint. They read
 * the HUD message and the saved key that marks a rule as known.
 */
namespace Vantorix.Tests;

public class BossHintTests : GameTest
{
    /// <summary>Each rule is explained only once per player.</summary>
    [Fact]
    public void Two_rules_that_are_due_at_once_are_shown_one_after_the_other()
    {
        BattleManager battle = TestBattle.Begin(4);
        Run(8);
        string[] rules = ["boss_hint_pong", "boss_hint_mines", "boss_hint_crates"];
        foreach (string rule in rules)
            FirstTimeHint.Show("Knows " + rule, rule);
        List<string> read = [];
        for (int second = 0; second < 40; second++)
        {
            // Each text is stored once, in the order of its first appearance, so overlapping hints
            // would be missing from the list.
            if (!read.Contains(battle.Hud!.MessageText!.Value))
                read.Add(battle.Hud.MessageText.Value);
            Run(1);
        }
        Assert.Equal(rules.Select(static rule => Localizer.Localize(rule)), read.Take(rules.Length));
    }

    /// <summary>
    /// A boss continues behind the revive offer and behind the result, and may start its minigames there.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Rule_that_is_due_while_the_ship_is_lost_is_shown_only_after_a_revive(bool fliesOn)
    {
        BattleManager battle = TestBattle.Begin(4);
        Run(8);
        battle.OnShipLost();
        FirstTimeHint.Show("KnowsRule", "boss_hint_convoy");
        Run(3);
        // The key must stay unset while the ship is lost, or the player would never see the rule.
        Assert.Equal(0, SaveData.GetInt("KnowsRule"));
        if (fliesOn)
            BattleManager.State = BattleState.Playing;
        else
            battle.EndLostBattle();
        Run(3);
        Assert.Equal(fliesOn, SaveData.GetInt("KnowsRule") == 1);
        Assert.Equal(fliesOn, battle.Hud!.MessageText!.Value == Localizer.Localize("boss_hint_convoy"));
    }
}
