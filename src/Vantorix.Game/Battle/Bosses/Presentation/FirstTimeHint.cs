namespace Vantorix.Game;

/// <summary>Explains a boss's special attack or minigame when the player meets it for the first time.</summary>
static class FirstTimeHint
{
    const float RetryDelay = 1;

    /// <summary>
    /// Shows a text once. <paramref name="known"/> is the save key that remembers it. It waits while another text is
    /// shown or the player can still revive, and is skipped after the battle, where nobody would read it.
    /// </summary>
    public static void Show(string known, string text)
    {
        if (MGEncryptedData.GetInt(known) != 0 || GameManager.HasEnded || GameManager.Instance?.hud is not { } hud)
            return;
        if ((GameManager.IsReviveOffered ? RetryDelay : hud.DialogTimeLeft) is > 0 and var seconds)
        {
            Tween.Delay(seconds, () => Show(known, text), hud).Unscaled();
            return;
        }
        MGEncryptedData.SetInt(known, 1);
        hud.ShowDialog(Localize(text));
    }
}
