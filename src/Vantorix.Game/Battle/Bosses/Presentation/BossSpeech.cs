namespace Vantorix.Game;

/// <summary>Shows the boss's portrait and a line of text for a moment, when its animation calls for it.</summary>
public class MGBossDialog : Component
{
    /// <summary>Key of the text. If empty, the boss's own text is used.</summary>
    public string strContent = "";
    public bool hideAvatar;

    public void Show()
    {
        if (GetInParent<MGBossVariant>() is not { } boss || UIGameplay.instance?.bossSpeech is not { } panel)
            return;
        panel.ShowAvatar(hideAvatar ? null : boss.Portrait);
        panel.Say(Localize(strContent == "" ? BossBook.SpeechKeyOf(boss.bossId, boss.Body) : strContent));
    }
}

/// <summary>The panel in which bosses speak. Its animation shows it and hides it again.</summary>
public class MGAnimEventDialog : Component
{
    public Image avatar = null!;
    public Text txtContent = null!;
    public GameObject container = null!;

    public void Say(string message)
    {
        txtContent.Value = message;
        container.SetActive(false);
        container.SetActive(true);
    }

    public void OnFinish() => container.SetActive(false);

    public void ShowAvatar(Sprite? face)
    {
        avatar.GameObject.SetActive(face != null);
        if (face != null)
            avatar.Sprite = face;
    }
}

public partial class UIGameplay
{
    public MGAnimEventDialog? bossSpeech;
}
