namespace Vantorix.Game;

/// <summary>What one activation does, and when. Written anew when a level changes, and played as often as wanted.</summary>
public sealed class SkillSteps
{
    readonly STimer timer = TimerManager.Inst.PopSTimer();
    List<float> times = [];
    List<Action?> actions = [];

    /// <summary>What is playing plays to its end: a level gained in the middle must not leave a weapon at rest or a turret on the field.</summary>
    public void Clear()
    {
        if (timer.IsStart)
        {
            (times, actions) = ([], []);
            return;
        }
        times.Clear();
        actions.Clear();
    }

    /// <summary>Seconds after the start. What has the same time keeps its order.</summary>
    public SkillSteps At(float time, Action action)
    {
        int place = times.Count;
        while (place > 0 && times[place - 1] > time)
            place--;
        times.Insert(place, time);
        actions.Insert(place, action);
        return this;
    }

    /// <summary>The same again and again.</summary>
    public SkillSteps Repeat(int count, float first, float every, Action action)
    {
        for (int i = 0; i < count; i++)
            At(first + i * every, action);
        return this;
    }

    public void Run()
    {
        if (times.Count > 0)
            timer.Start(times, actions);
    }

    public void Stop() => timer.Stop();
}
