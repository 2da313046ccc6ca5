namespace Vantorix.Game;

/// <summary>
/// The timed actions of a skill. They run at each activation, and are set up again when the skill's level changes.
/// </summary>
public sealed class SkillSteps
{
    readonly PooledTimer timer = TimerManager.Instance.TakeTimer();
    readonly List<TimedAction> steps = [];

    /// <summary>
    /// Removes all steps, but those of a running activation are still carried out. Otherwise, a new level could leave
    /// the weapon paused, or a turret on the screen.
    /// </summary>
    public void Clear()
    {
        // A running timer has its own copy of the steps.
        steps.Clear();
    }

    /// <summary>
    /// Adds an action at the given number of seconds after the start. Actions at the same time keep their order.
    /// </summary>
    public SkillSteps AddStep(float time, Action action)
    {
        TimedAction.InsertByTime(steps, new TimedAction(time, action));
        return this;
    }

    /// <summary>Adds the same action several times at regular intervals.</summary>
    public SkillSteps AddRepeatedSteps(int count, float first, float interval, Action action)
    {
        for (int i = 0; i < count; i++)
            AddStep(first + i * interval, action);
        return this;
    }

    public void Run()
    {
        if (steps.Count > 0)
            timer.StartSequence(steps);
    }

    public void Stop() => timer.Stop();
}
