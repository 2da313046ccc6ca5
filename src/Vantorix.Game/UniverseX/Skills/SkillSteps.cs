namespace Vantorix.Game;

/// <summary>
/// The timed actions of one activation of a skill. They are set up again when its level changes, and can run any number
/// of times.
/// </summary>
public sealed class SkillSteps
{
    readonly STimer timer = TimerManager.Inst.PopSTimer();
    List<float> times = [];
    List<Action?> actions = [];

    /// <summary>
    /// A sequence that is running still plays to its end. Otherwise a new level in the middle of it could leave the
    /// weapon paused, or a turret on the screen.
    /// </summary>
    public void Clear()
    {
        if (timer.IsStart)
        {
            times = [];
            actions = [];
            return;
        }
        times.Clear();
        actions.Clear();
    }

    /// <summary>
    /// Adds an action at the given number of seconds after the start. Actions at the same time keep their order.
    /// </summary>
    public SkillSteps At(float time, Action action)
    {
        int index = times.Count;
        while (index > 0 && times[index - 1] > time)
            index--;
        times.Insert(index, time);
        actions.Insert(index, action);
        return this;
    }

    /// <summary>Adds the same action several times at regular intervals.</summary>
    public SkillSteps Repeat(int count, float first, float interval, Action action)
    {
        for (int i = 0; i < count; i++)
            At(first + i * interval, action);
        return this;
    }

    public void Run()
    {
        if (times.Count > 0)
            timer.Start(times, actions);
    }

    public void Stop() => timer.Stop();
}
