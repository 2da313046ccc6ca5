using System.Collections;

namespace Vantorix.Engine;

public abstract partial class Component
{
    internal List<Routine>? Routines;
    internal bool HasDelayedCalls;
    internal List<BoundEvent>? BoundEvents;

    /// <summary>Runs the steps up to their first wait at once. Ends when the object goes inactive.</summary>
    public Routine StartRoutine(IEnumerator steps) => Routine.Start(this, steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines()
    {
        if (Routines == null)
            return;
        for (int i = Routines.Count - 1; i >= 0 && i < Routines.Count; i--)
            Routines[i].Stop();
    }

    /// <summary>A delayed call outlives a switched-off object; it ends with the component or when cancelled.</summary>
    public void Invoke(string method, float seconds, bool unscaled = false) =>
        DelayedCalls.Add(this, method, null, seconds, -1, unscaled);

    public void Invoke(Action action, float seconds, bool unscaled = false) =>
        DelayedCalls.Add(this, action.Method.Name, action, seconds, -1, unscaled);

    public void InvokeRepeating(string method, float first, float interval, bool unscaled = false) =>
        DelayedCalls.Add(this, method, null, first, interval, unscaled);

    public void CancelInvoke(string? method = null) => DelayedCalls.Cancel(this, method);

    public bool IsInvoking(string method) => DelayedCalls.IsPending(this, method);

    /// <summary>Calls a method by its name, as animation events and bound events do. An unknown name does nothing.</summary>
    public bool Call(string method, object? argument = null) => NamedCalls.Run(this, method, argument);
}
