namespace Vantorix.Game;

/// <summary>A small label with the current level or wave, which stays visible during the battle.</summary>
public class LevelLabel : Component
{
    const float RefreshInterval = 1;

    Text text = null!;

    protected override void Start()
    {
        text = Get<Text>()!;
        CallRepeatedly(nameof(Refresh), 0, RefreshInterval);
    }

    protected override void Update() => text.Enabled = !TopBar.IsBattleStopped;

    public void Refresh()
    {
        if (BattleMode.Current.LevelText is { } level)
            text.Value = level;
        else
            GameObject.SetActive(false);
    }
}
