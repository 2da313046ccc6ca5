namespace Vantorix.Game;

/// <summary>Handles the back key in this scene. Escape acts when it is released.</summary>
public class SceneBackKey : SceneSingleton<SceneBackKey>
{
    const double NewScreenSeconds = 1.2;

    /// <summary>The number of this scene's rule in <see cref="BackRules"/>.</summary>
    public int RuleNumber;

    /// <summary>Whether a panel at the end of a battle is shown.</summary>
    public bool IsResultShown;

    public GameObject[] PanelsToClose = [];

    double shownAt;

    /// <summary>
    /// Whether the screen has just appeared, so that a press may have been meant for the previous one.
    /// </summary>
    public bool IsScreenNew => Time.UnscaledNow - shownAt < NewScreenSeconds;

    protected override void OnEnable()
    {
        base.OnEnable();
        shownAt = Time.UnscaledNow;
    }

    public void HandleClick()
    {
        try
        {
            SoundManager.PlayClick();
            GoOneStepBack();
        }
        catch (Exception error)
        {
            Log.Error("The back key failed: " + error);
        }
    }

    void GoOneStepBack()
    {
        if (BackRules.IsIgnored() || RunSteps(fromOrder: IBackStep.AlwaysActiveOrder, belowOrder: int.MaxValue))
            return;
        if (BackRules.IsBusy() || RunSteps(fromOrder: int.MinValue, belowOrder: IBackStep.AlwaysActiveOrder))
            return;
        BackRules.RunRule(this);
    }

    /// <summary>
    /// Asks all steps in a range of orders, highest first, until one has used the press. Returns false if none has.
    /// </summary>
    static bool RunSteps(int fromOrder, int belowOrder) =>
        GameObject
            .FindAll<IBackStep>()
            .Where(step => step.BackOrder >= fromOrder && step.BackOrder < belowOrder)
            .OrderByDescending(step => step.BackOrder)
            .Any(step => step.GoBack());

    /// <summary>Closes the first open panel of <see cref="PanelsToClose"/>. Returns false if none is open.</summary>
    public bool CloseOpenPanel()
    {
        GameObject? open = Array.Find(PanelsToClose, panel => panel.IsActive);
        open?.SetActive(false);
        return open != null;
    }
}
