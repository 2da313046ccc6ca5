namespace Vantorix.Engine;

public sealed partial class Animator
{
    public void SetInt(string name, int value) => Set(name, value);
    public void SetFloat(string name, float value) => Set(name, value);
    public void SetBool(string name, bool value) => Set(name, value ? 1 : 0);

    public int GetInt(string name) => (int)parameters.GetValueOrDefault(name);
    public float GetFloat(string name) => parameters.GetValueOrDefault(name);
    public bool GetBool(string name) => parameters.GetValueOrDefault(name) != 0;

    public bool HasParameter(string name) => Data?.Transitions.Exists(t => t.Parameter == name) == true;

    /// <summary>Set for the one transition that uses it.</summary>
    public void SetTrigger(string name)
    {
        Set(name, 1);
        parameters[name] = 0;
    }

    void Set(string name, float value)
    {
        parameters[name] = value;
        if (Data == null)
            return;
        foreach (Transition way in Data.Transitions)
        {
            if (way.Parameter == name && way.Value == value && (way.From == "" ? State != way.To : State == way.From))
            {
                Play(way.To);
                return;
            }
        }
    }
}
