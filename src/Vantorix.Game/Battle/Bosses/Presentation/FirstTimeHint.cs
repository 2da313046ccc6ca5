namespace Vantorix.Game;

/// <summary>A game within a fight says what to do when a player meets it for the first time.</summary>
static class FirstTimeHint
{
    const float LookAgain = 1;

    /// <summary>
    /// The key of what is remembered, and that of the text. It comes once, so it waits until another one has been read and the ship is
    /// back; below a result nobody reads it.
    /// </summary>
    public static void Show(string known, string text)
    {
        if (MGEncryptedData.GetInt(known) != 0 || GameManager.HasEnded || GameManager.Instance?.hud is not { } hud)
            return;
        if ((GameManager.IsLifeOffered ? LookAgain : hud.StillSpeaks) is > 0 and var seconds)
        {
            Tween.Delay(seconds, () => Show(known, text), hud).Unscaled();
            return;
        }
        MGEncryptedData.SetInt(known, 1);
        hud.ShowDialog(Say(text));
    }
}
