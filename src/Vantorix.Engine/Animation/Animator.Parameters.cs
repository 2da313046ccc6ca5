namespace Vantorix.Engine;

public sealed partial class Animator
{
    readonly Dictionary<string, float> parameters = [];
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
        foreach (Transition way in Data.Transitions)
        {
            if (
                way.Parameter == name
                && way.Value == value
                && (way.From == State || way.From == "" && (way.To != State || triggers.Contains(name)))
            )
            {
                TakeTransition(way);
                return;
            }
        }
    }

    /// <summary>Takes a transition whose parameter was already set when the current state began.</summary>
    void TakePendingTransition()
    {
        foreach (Transition way in Data!.Transitions)
        {
            if (
                way.From == State
                && way.To != State
                && parameters.TryGetValue(way.Parameter, out float value)
                && value == way.Value
            )
            {
                TakeTransition(way);
                return;
            }
        }
    }

    void TakeTransition(Transition way)
    {
        if (triggers.Remove(way.Parameter))
            parameters[way.Parameter] = 0;
        Play(way.To);
    }
}
