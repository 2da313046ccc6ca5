/*
 * Starts a battle in a given scene, pauses it and reads the active labels in the popup's key list,
 * expecting "Esc" in both modes but "E" only in the mode that has items.
 */
namespace Vantorix.Tests;

public class KeyListTests : GameTest
{
    [Theory]
    [InlineData("UniverseX", false)]
    [InlineData("Campaign", true)]
    public void Pause_screen_lists_the_keys_for_items_only_in_modes_with_items(string scene, bool hasItems)
    {
        TestBattle.Begin(scene: scene);
        Run(3);
        PausePopup.PauseBattle();
        Run(0.5f);
        string[] texts =
        [
            .. PausePopup
                .Instance.Keys.GameObject.GetAllInChildren<Text>()
                .Where(static text => text.IsActiveAndEnabled)
                .Select(static text => text.Value),
        ];
        Assert.Equal((hasItems, true), (texts.Contains("E"), texts.Contains("Esc")));
    }
}
