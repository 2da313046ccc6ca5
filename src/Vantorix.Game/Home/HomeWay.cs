namespace Vantorix.Game;

public enum HomePlace { Top, Middle, Bottom, Left, Right }

/// <summary>
/// A way from the home screen: its button, gate, announcement and red dot. It is one row in a file of <see cref="HomeWays"/>
/// that lies in the folder of the feature. Among its neighbours it stands by its order.
/// </summary>
public sealed class HomeWay(string text, string picture, HomePlace place, int order)
{
    public string Text => text;
    public string Picture => picture;

    /// <summary>Other colours for its picture, for some players.</summary>
    public Func<string>? Palette { get; init; }
    public HomePlace Place => place;
    public int Order => order;

    /// <summary>The name of its row, and of its button.</summary>
    public string Name { get; internal set; } = "";

    /// <summary>The text that tells what it is, when it is announced.</summary>
    public string About => "about_" + Name;

    /// <summary>The campaign level, the next to be flown, from which it is open.</summary>
    public int Level { get; init; } = 1;

    /// <summary>The level with which it is shown to the player: one new thing a level. Until then it keeps quiet.</summary>
    public int Introduced { get => field == 0 ? Level : field; init; }

    /// <summary>Where it leads: a scene, or whatever <see cref="Open"/> does.</summary>
    public string Scene { get; init; } = "";
    public Action? Open { get; init; }

    /// <summary>Buttons that come and go: an offer that runs, a gift that waits.</summary>
    public Func<bool> IsWanted { get; init; } = static () => true;

    /// <summary>
    /// How much waits there to be taken, or can be paid now with what is to spare: a red dot, until the player has seen it.
    /// An invitation to look around, or to buy in a shop, is none.
    /// </summary>
    public Func<int> News { get; init; } = static () => 0;

    /// <summary>Where the amount doesn't matter.</summary>
    public Func<bool> HasNews { init => News = () => value() ? 1 : 0; }

    /// <summary>Something has begun there that the player has not seen: it gets room like what calls, but no dot.</summary>
    public Func<bool> IsNew { get; init; } = static () => false;

    /// <summary>The player is to come back there today: once he has looked it calls no more, but is still found before what merely lies there.</summary>
    public Func<bool> GoesOn { get; init; } = static () => false;

    /// <summary>A small line on the button, such as the time that is left.</summary>
    public Func<string>? Note { get; init; }

    public bool IsOpen => HomeWays.Level >= Level;

    /// <summary>The player can go there now. Whoever leads there from elsewhere asks for it: the server's owner may have closed it.</summary>
    public bool IsThere => IsOpen && IsWanted();

    public bool Calls => HomeWays.Level >= Introduced && SeenNews.Calls(Name, News());

    /// <summary>Where room is scarce the highest come first.</summary>
    public int Urgency => Calls || IsNew() ? 2 : GoesOn() ? 1 : 0;

    /// <summary>The player has been there: nobody needs to announce it any more.</summary>
    public void MarkSeen()
    {
        UIHomeButton.SetStageShow(Introduced, 1);
        SeenNews.Mark(Name, News());
    }

    /// <summary>What a press does, from wherever it comes.</summary>
    public void Go()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (!IsOpen)
        {
            ToastManager.instance.Show(Say(LocalizationKey.msg_pass_x_lv_campaign_first, Level - 1));
            return;
        }
        UIRecommendPlay.Mark(this);
        Open?.Invoke();
        MarkSeen();
        if (Scene.Length == 0)
            return;
        ItemManager.isHome = false;
        MapModes.HasLed = UIChooseLevel.instance != null;
        WaitScene.LoadScene(Scene);
    }
}
