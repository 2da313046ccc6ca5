namespace Vantorix.Game;

/// <summary>What the back key does in this scene. Escape counts when it is released.</summary>
public class EventBackButton : Singleton<EventBackButton>
{
    const double Settling = 1.2;

    /// <summary>Which of the rules in <see cref="BackRules"/> holds here.</summary>
    public int type;

    /// <summary>A panel at the end of a battle is shown.</summary>
    public bool endGameSuccess;

    public GameObject[] listObj = [];

    double since;

    /// <summary>The screen has only just come: a press may have been meant for the one before.</summary>
    public bool IsNew => Time.UnscaledNow - since < Settling;

    protected override void OnEnable()
    {
        base.OnEnable();
        since = Time.UnscaledNow;
    }

    public void HandlerClick()
    {
        try
        {
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            if (!BackRules.IsIgnored() && !AskSteps(int.MaxValue, IBackStep.Always) && !BackRules.IsBusy() && !AskSteps(IBackStep.Always, int.MinValue))
                BackRules.Apply(this);
        }
        catch (Exception error)
        {
            Log.Error("UNHANDLED EXCEPTION in EventBackButton.HandlerClick: " + error);
        }
    }

    static bool AskSteps(int below, int from) =>
        GameObject.FindAll<IBackStep>().Where(s => s.BackOrder < below && s.BackOrder >= from).OrderByDescending(s => s.BackOrder).Any(s => s.GoBack());

    /// <summary>Closes the first open one of the scene's own panels.</summary>
    public bool CloseObjInList()
    {
        GameObject? open = Array.Find(listObj, o => o.Active);
        open?.SetActive(false);
        return open != null;
    }
}
