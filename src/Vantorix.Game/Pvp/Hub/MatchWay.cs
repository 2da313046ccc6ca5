namespace Vantorix.Game;

/// <summary>Where a way stands in the hub: as a wide picture, as one of two in a row, or as a small button at the foot.</summary>
public enum MatchPlace { Wide, Tile, Foot }

/// <summary>
/// A way from the hub of matches: a kind of match, or what belongs to them. It is one row in a file of <see cref="MatchWays"/> that lies
/// beside the feature. Among its neighbours it stands by its order.
/// </summary>
public sealed class MatchWay(string text, string picture, MatchPlace place, int order)
{
    public string Text => text;
    public string Picture => picture;
    public MatchPlace Place => place;
    public int Order => order;

    /// <summary>The name of its row, and of its button.</summary>
    public string Name { get; internal set; } = "";

    /// <summary>The text that says in a few words what it is; small buttons have none.</summary>
    public string About => "match_about_" + Name;

    /// <summary>The text with its rules, for who wants to know them.</summary>
    public string Rules { get; init; } = "";

    /// <summary>Combat power that it asks for.</summary>
    public int Power { get; init; }

    /// <summary>Only for who has flown one against one.</summary>
    public bool IsForFlyers { get; init; }

    /// <summary>It ends in a flight: nobody gets so far without energy or a server.</summary>
    public bool IsFlight { get; init; }

    /// <summary>Where it leads: a scene, or whatever <see cref="Open"/> does.</summary>
    public string Scene { get; init; } = "";
    public Action? Open { get; init; }

    /// <summary>Ways that come and go.</summary>
    public Func<bool> IsWanted { get; init; } = static () => true;

    /// <summary>What waits there to be taken: a red dot.</summary>
    public Func<int> News { get; init; } = static () => 0;

    /// <summary>A small line on the picture, such as the time that is left.</summary>
    public Func<string>? Note { get; init; }

    /// <summary>What the player still lacks; empty once it is open.</summary>
    public string Missing =>
        IsForFlyers && !MatchGate.HasFlown ? Say("text_noti_play_pvp1_first")
        : ItemManager.combatPower < Power ? Say("match_needs_power", Number(Power))
        : "";

    public void Go()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (Missing is { Length: > 0 } missing)
        {
            ToastManager.instance.Show(missing);
            return;
        }
        if (IsFlight)
            MatchGate.Enter(Lead);
        else
            Lead();
    }

    public void Explain()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        DialogConfirm.Instance.Show(Say(Rules), tit: Say(Text));
    }

    void Lead()
    {
        Open?.Invoke();
        if (Scene.Length > 0)
            WaitScene.LoadScene(Scene);
    }
}
