namespace Vantorix.Game;

/// <summary>A game within a fight says what to do when a player meets it for the first time.</summary>
static class FirstTimeHint
{
    /// <summary>The key of what is remembered, and that of the text.</summary>
    public static void Show(string known, string text)
    {
        if (MGEncryptedData.GetInt(known) != 0 || GameManager.Instance?.hud is not { } hud)
            return;
        MGEncryptedData.SetInt(known, 1);
        hud.ShowDialog(Say(text));
    }
}
