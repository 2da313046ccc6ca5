namespace Vantorix.Game;

/// <summary>Position of a button in the hub.</summary>
public enum MatchHubSlot
{
    /// <summary>A tile that has a row to itself.</summary>
    WideTile,

    /// <summary>One of two tiles in a row.</summary>
    Tile,

    /// <summary>A small button at the bottom.</summary>
    SmallButton,
}

/// <summary>
/// An entry of the hub for matches: a kind of match, or something related. Each one is a field in a part of <see
/// cref="MatchEntries"/> that lies in the folder of its feature.
/// </summary>
public sealed class MatchEntry(string nameKey, string picture, MatchHubSlot slot, int order)
{
    public string NameKey => nameKey;
    public string Picture => picture;
    public MatchHubSlot Slot => slot;

    /// <summary>Entries with lower numbers come first.</summary>
    public int Order => order;

    /// <summary>The name of the field in <see cref="MatchEntries"/>, also used for the button.</summary>
    public string FieldName { get; internal set; } = "";

    /// <summary>Key of the short description. Small buttons have none.</summary>
    public string DescriptionKey => "match_about_" + FieldName;

    /// <summary>Key of the text with the rules, which the help button shows.</summary>
    public string RulesKey { get; init; } = "";

    /// <summary>Combat power that the player needs.</summary>
    public int MinCombatPower { get; init; }

    /// <summary>Whether the player must have completed a match against one opponent first.</summary>
    public bool NeedsFirstMatch { get; init; }

    /// <summary>Whether the entry starts a match, and therefore needs energy and a connection.</summary>
    public bool StartsMatch { get; init; }

    /// <summary>The scene that the entry opens. Empty if <see cref="OpenAction"/> does everything.</summary>
    public string Scene { get; init; } = "";

    /// <summary>What happens when the entry opens, apart from loading <see cref="Scene"/>.</summary>
    public Action? OpenAction { get; init; }

    /// <summary>Whether the entry is visible at the moment.</summary>
    public Func<bool> IsVisible { get; init; } = static () => true;

    /// <summary>Number of rewards that wait to be claimed. Any number above 0 shows a red dot.</summary>
    public Func<int> ClaimableCount { get; init; } = static () => 0;

    /// <summary>A short text on the tile, such as the time left.</summary>
    public Func<string>? Note { get; init; }

    /// <summary>What the player still needs; empty if the entry is open.</summary>
    public string ClosedReason
    {
        get
        {
            if (NeedsFirstMatch && !MatchRecords.HasPlayed)
                return Localize("text_noti_play_pvp1_first");
            if (PlayerSession.CombatPower < MinCombatPower)
                return Localize("match_needs_power", FormatNumber(MinCombatPower));
            return "";
        }
    }

    public void OpenIfAllowed()
    {
        SoundManager.PlayClick();
        string closedReason = ClosedReason;
        if (closedReason != "")
        {
            ToastManager.Instance.Show(closedReason);
            return;
        }
        if (StartsMatch)
            MatchGate.StartIfAllowed(OpenTarget);
        else
            OpenTarget();
    }

    public void ShowRules()
    {
        SoundManager.PlayClick();
        ConfirmPopup.Instance.Show(Localize(RulesKey), title: Localize(NameKey));
    }

    void OpenTarget()
    {
        OpenAction?.Invoke();
        if (Scene.Length > 0)
            LoadingOverlay.LoadScene(Scene);
    }
}
