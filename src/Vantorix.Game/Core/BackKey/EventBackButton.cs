namespace Vantorix.Game;

/// <summary>Handles the back key in this scene. Escape acts when it is released.</summary>
public class EventBackButton : Singleton<EventBackButton>
{
    const double SettleSeconds = 1.2;

    /// <summary>The number of this scene's rule in <see cref="BackRules"/>.</summary>
    public int type;

    /// <summary>Whether a panel at the end of a battle is shown.</summary>
    public bool endGameSuccess;

    public GameObject[] listObj = [];

    double shownAt;

    /// <summary>
    /// Whether the screen has just appeared, so that a press may have been meant for the previous one.
    /// </summary>
    public bool IsNew => Time.UnscaledNow - shownAt < SettleSeconds;

    protected override void OnEnable()
    {
        base.OnEnable();
        shownAt = Time.UnscaledNow;
    }

    public void HandlerClick()
    {
        try
        {
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            if (
                !BackRules.IsIgnored()
                && !RunSteps(int.MaxValue, IBackStep.AlwaysActiveOrder)
                && !BackRules.IsBusy()
                && !RunSteps(IBackStep.AlwaysActiveOrder, int.MinValue)
            )
                BackRules.Apply(this);
        }
        catch (Exception error)
        {
            Log.Error("UNHANDLED EXCEPTION in EventBackButton.HandlerClick: " + error);
        }
    }

    static bool RunSteps(int below, int from) =>
        GameObject
            .FindAll<IBackStep>()
            .Where(s => s.BackOrder < below && s.BackOrder >= from)
            .OrderByDescending(s => s.BackOrder)
            .Any(s => s.GoBack());

    /// <summary>Closes the first open panel of <see cref="listObj"/>. Returns false if none is open.</summary>
    public bool CloseObjInList()
    {
        GameObject? open = Array.Find(listObj, o => o.Active);
        open?.SetActive(false);
        return open != null;
    }
}
