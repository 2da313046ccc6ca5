namespace Vantorix.Game;

/// <summary>Handles the back key in this scene. Escape acts when it is released.</summary>
public class SceneBackKey : SceneSingleton<SceneBackKey>
{
    const double NewScreenSeconds = 1.2;

    /// <summary>What the key does if no <see cref="IBackStep"/> uses it.</summary>
    public BackRule Rule;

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

    public void HandleKey()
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
        if (BackRules.IsWaiting() || RunSteps(areAlwaysActive: true))
            return;
        if (BackRules.IsUninterruptible() || RunSteps(areAlwaysActive: false))
            return;
        BackRules.RunRule(Rule);
    }

    /// <summary>
    /// Asks the steps, highest order first, until one has used the press. Returns false if none has.
    /// </summary>
    /// <param name="areAlwaysActive">
    /// Whether to ask the steps from <see cref="IBackStep.AlwaysActiveOrder"/> on, or those below.
    /// </param>
    static bool RunSteps(bool areAlwaysActive) =>
        GameObject
            .FindAll<IBackStep>()
            .Where(step => (step.BackOrder >= IBackStep.AlwaysActiveOrder) == areAlwaysActive)
            .OrderByDescending(static step => step.BackOrder)
            .Any(static step => step.GoBack());

    /// <summary>Closes the first open panel of <see cref="PanelsToClose"/>. Returns false if none is open.</summary>
    public bool CloseOpenPanel()
    {
        GameObject? open = Array.Find(PanelsToClose, panel => panel.IsActive);
        open?.SetActive(false);
        return open != null;
    }
}
