namespace Vantorix.Game;

public enum ElementType
{
    None = 0,
    Fire = 1,
    Ice = 2,
    Electro = 3,
    Acid = 4,
    Ethereal = 5,
}

/// <summary>A trail of fire, ice or another element behind an enemy.</summary>
public partial class ElementalTrail : Component
{
    const string TrailNamePrefix = "ElemTrail_";

    public ElementType Element;
    public GameObject? Trail;
    public bool ShouldStartWhenEnabled;

    /// <summary>Seconds that the trail stays on; 0 means until it is stopped.</summary>
    public float DurationSeconds;

    ParticleSystem? Particles => Trail.IsAlive() ? Trail.GetInChildren<ParticleSystem>(inactive: true) : null;

    protected override void Wake() => CreateTrail();

    protected override void OnEnable()
    {
        if (ShouldStartWhenEnabled)
            SwitchTrail(true, -1);
    }

    public void CreateTrail()
    {
        string name = TrailNamePrefix + Element;
        if (Trail.IsAlive())
        {
            if (Trail.Name == name)
                return;
            Trail.Destroy();
            Trail = null;
        }
        if (Element == ElementType.None || !Templates.Exists("Battle/" + name))
            return;
        Trail = Templates.Create("Battle/" + name, parent: Transform);
        Trail.Name = name;
    }

    /// <summary>Switches the trail on or off. A negative duration keeps the previous one.</summary>
    public void SwitchTrail(bool isOn, float seconds)
    {
        if (!Trail.IsAlive())
            CreateTrail();
        if (seconds >= 0)
            DurationSeconds = seconds;
        CancelCalls(nameof(StopTrail));
        if (!isOn)
        {
            StopTrail();
            return;
        }
        Particles?.Play();
        if (DurationSeconds > 0)
            CallLater(nameof(StopTrail), DurationSeconds);
    }

    public void StopTrail() => Particles?.Stop();

    public void Clear() => Particles?.Clear();
}
