namespace Vantorix.Engine;

// Parameters are values that the game gives to the animator. When one of them gets a certain value, a transition may
// lead to another state.
public sealed partial class Animator
{
    readonly Dictionary<string, float> parameters = [];

    /// <summary>Parameters that a transition sets back to 0.</summary>
    readonly HashSet<string> triggers = [];

    public void SetInt(string name, int value) => Set(name, value);

    public void SetFloat(string name, float value) => Set(name, value);

    public void SetBool(string name, bool value) => Set(name, value ? 1 : 0);

    public int GetInt(string name) => (int)parameters.GetValueOrDefault(name);

    public float GetFloat(string name) => parameters.GetValueOrDefault(name);

    public bool GetBool(string name) => parameters.GetValueOrDefault(name) != 0;

    public bool HasParameter(string name) => Data?.Transitions.Exists(t => t.Parameter == name) == true;

    /// <summary>Sets the parameter to 1 until a transition has used it.</summary>
    public void SetTrigger(string name)
    {
        triggers.Add(name);
        Set(name, 1);
    }

    void Set(string name, float value)
    {
        parameters[name] = value;
        if (Data == null)
            return;
        foreach (Transition transition in Data.Transitions)
        {
            if (transition.Parameter == name && transition.Value == value && CanTake(transition))
            {
                TakeTransition(transition);
                return;
            }
        }
    }

    /// <summary>
    /// Whether the transition leads away from the current state. Only a trigger may start the current state again.
    /// </summary>
    bool CanTake(Transition transition)
    {
        if (transition.From == State)
            return true;
        return transition.IsFromAnyState && (transition.To != State || triggers.Contains(transition.Parameter));
    }

    /// <summary>Takes a transition whose parameter was already set when the current state began.</summary>
    void TakePendingTransition()
    {
        foreach (Transition transition in Data!.Transitions)
        {
            bool leadsAway = transition.From == State && transition.To != State;
            if (leadsAway && parameters.TryGetValue(transition.Parameter, out float value) && value == transition.Value)
            {
                TakeTransition(transition);
                return;
            }
        }
    }

    void TakeTransition(Transition transition)
    {
        if (triggers.Remove(transition.Parameter))
            parameters[transition.Parameter] = 0;
        Play(transition.To);
    }
}
