using System.Collections;

namespace Vantorix.Engine;

public abstract partial class Component
{
    /// <summary>The routines that are running, or null if there has never been one.</summary>
    internal List<Routine>? Routines;

    /// <summary>Whether there may be a pending call. If not, nothing has to be searched.</summary>
    internal bool HasDelayedCalls;

    /// <summary>What a template has bound to the events of this component, so that a copy can do the same.</summary>
    internal List<BoundListener>? BoundListeners;

    /// <summary>
    /// Starts a coroutine and runs it at once up to its first wait. It ends when the object is deactivated.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps) => Routine.Start(this, steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines()
    {
        if (Routines == null)
            return;
        int next = Routines.Count - 1;
        while (next >= 0)
        {
            Routines[next].Stop();
            // This may have ended others too, so the list can be much shorter now.
            next = Math.Min(next, Routines.Count) - 1;
        }
    }

    /// <summary>
    /// Calls a method after a delay, even if the object is deactivated meanwhile. Only removing the component or
    /// cancelling the call prevents it.
    /// </summary>
    /// <param name="unscaled">Whether the delay is in real time, so that it also passes during a pause.</param>
    public void CallLater(string method, float seconds, bool unscaled = false) =>
        DelayedCalls.Add(this, method, action: null, seconds, interval: null, unscaled);

    /// <inheritdoc cref="CallLater(string, float, bool)"/>
    public void CallLater(Action action, float seconds, bool unscaled = false) =>
        DelayedCalls.Add(this, action.Method.Name, action, seconds, interval: null, unscaled);

    /// <summary>Calls a method again and again until the calls are cancelled.</summary>
    /// <param name="firstDelay">Seconds until the first call.</param>
    /// <param name="interval">Seconds between two calls.</param>
    public void CallRepeatedly(string method, float firstDelay, float interval, bool unscaled = false) =>
        DelayedCalls.Add(this, method, action: null, firstDelay, interval, unscaled);

    /// <inheritdoc cref="CallRepeatedly(string, float, float, bool)"/>
    public void CallRepeatedly(Action action, float firstDelay, float interval, bool unscaled = false) =>
        DelayedCalls.Add(this, action.Method.Name, action, firstDelay, interval, unscaled);

    /// <summary>Cancels the pending calls of a method, or those of all methods if none is given.</summary>
    public void CancelCalls(string? method = null) => DelayedCalls.Cancel(this, method);

    public bool IsCallPending(string method) => DelayedCalls.IsPending(this, method);

    /// <summary>
    /// Calls a method by name, as animation events and bound events do. Returns false if there is no such method.
    /// </summary>
    public bool Call(string method, object? argument = null) => NamedCalls.Run(this, method, argument);
}
