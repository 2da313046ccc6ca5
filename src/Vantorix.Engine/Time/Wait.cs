namespace Vantorix.Engine;

/// <summary>What a routine can wait for. These objects have no state, so several routines can share one.</summary>
public abstract class Wait
{
    public static readonly Wait EndOfFrame = new EndOfFrameWait();

    /// <summary>Waits for this much game time; 0 waits for one frame.</summary>
    public static Wait Seconds(float seconds) => new TimeWait(seconds, canRunWhilePaused: false);

    /// <summary>Waits for this many seconds, even while the game is paused.</summary>
    public static Wait RealSeconds(float seconds) => new TimeWait(seconds, canRunWhilePaused: true);

    public static Wait Until(Func<bool> condition) => new ConditionWait(condition);

    public static Wait While(Func<bool> condition) => new ConditionWait(() => !condition());

    internal sealed class TimeWait(float seconds, bool canRunWhilePaused) : Wait
    {
        public readonly float Duration = seconds;

        /// <summary>The present time on the clock that this wait follows.</summary>
        public double Now => canRunWhilePaused ? Time.UnscaledNow : Time.Now;
    }

    internal sealed class ConditionWait(Func<bool> condition) : Wait
    {
        public readonly Func<bool> Condition = condition;
    }

    internal sealed class EndOfFrameWait : Wait;
}

/// <summary>Anything a routine can wait for by yielding it.</summary>
public interface IWaitable
{
    bool IsDone { get; }
}
