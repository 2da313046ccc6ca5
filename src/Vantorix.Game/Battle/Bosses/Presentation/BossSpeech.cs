namespace Vantorix.Game;

/// <summary>Shows the boss's portrait and a line of text for a moment, when its animation calls for it.</summary>
public class BossSpeech : Component
{
    /// <summary>Key of the text. If empty, the boss's own text is used.</summary>
    public string TextKey = "";

    public void Show()
    {
        if (GetInParent<BossVariant>() is not { } boss || BattleScreen.Instance?.BossSpeechPanel is not { } panel)
            return;
        string key = TextKey == "" ? BossCatalog.GetSpeechKey(boss.BossId, boss.Body) : TextKey;
        panel.Say(Localize(key), boss.Portrait);
    }
}

/// <summary>The panel in which bosses speak. Its animation shows it and hides it again.</summary>
public class BossSpeechPanel : Component
{
    public Image Portrait = null!;
    public Text MessageText = null!;
    public GameObject Container = null!;

    public void Say(string message, Sprite portrait)
    {
        Portrait.Sprite = portrait;
        MessageText.Value = message;
        // Restarts the animation if the panel is still visible.
        Container.SetActive(false);
        Container.SetActive(true);
    }

    public void OnFinish() => Container.SetActive(false);
}
