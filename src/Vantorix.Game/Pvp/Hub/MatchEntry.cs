namespace Vantorix.Game;

/// <summary>
/// Position of a button in the hub: a wide tile, one of two tiles in a row, or a small button at the bottom.
/// </summary>
public enum MatchHubSlot
{
    Wide,
    Tile,
    Foot,
}

/// <summary>
/// An entry of the hub for matches: a kind of match, or something related. Each one is a field in a part of <see
/// cref="MatchEntries"/> that lies in the folder of its feature.
/// </summary>
public sealed class MatchEntry(string text, string picture, MatchHubSlot place, int order)
{
    public string Text => text;
    public string Picture => picture;
    public MatchHubSlot Place => place;
    public int Order => order;

    /// <summary>The name of the field in <see cref="MatchEntries"/>, also used for the button.</summary>
    public string Name { get; internal set; } = "";

    /// <summary>Key of the short description. Small buttons have none.</summary>
    public string About => "match_about_" + Name;

    /// <summary>Key of the text with the rules, which the help button shows.</summary>
    public string Rules { get; init; } = "";

    /// <summary>Combat power that the player needs.</summary>
    public int Power { get; init; }

    /// <summary>Whether the player must have completed a match against one opponent first.</summary>
    public bool NeedsFirstMatch { get; init; }

    /// <summary>Whether the entry starts a match, and therefore needs energy and a connection.</summary>
    public bool StartsMatch { get; init; }

    /// <summary>The scene to load. <see cref="Open"/> can be set instead.</summary>
    public string Scene { get; init; } = "";
    public Action? Open { get; init; }

    /// <summary>Whether the entry is visible at the moment.</summary>
    public Func<bool> IsWanted { get; init; } = static () => true;

    /// <summary>Number of rewards that wait to be claimed. Any number above 0 shows a red dot.</summary>
    public Func<int> News { get; init; } = static () => 0;

    /// <summary>A short text on the tile, such as the time left.</summary>
    public Func<string>? Note { get; init; }

    /// <summary>What the player still needs; empty if the entry is open.</summary>
    public string Missing
    {
        get
        {
            if (NeedsFirstMatch && !MatchGate.HasPlayed)
                return Localize("text_noti_play_pvp1_first");
            return ItemManager.combatPower < Power ? Localize("match_needs_power", Number(Power)) : "";
        }
    }

    public void Go()
    {
        SoundManager.PlayClick();
        if (Missing is { Length: > 0 } missing)
        {
            ToastManager.instance.Show(missing);
            return;
        }
        if (StartsMatch)
            MatchGate.Enter(OpenTarget);
        else
            OpenTarget();
    }

    public void ShowRules()
    {
        SoundManager.PlayClick();
        DialogConfirm.Instance.Show(Localize(Rules), tit: Localize(Text));
    }

    void OpenTarget()
    {
        Open?.Invoke();
        if (Scene.Length > 0)
            WaitScene.LoadScene(Scene);
    }
}
