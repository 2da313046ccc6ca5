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
    const string TrailNamePrefix = "ElementTrail";

    public ElementType Element;
    public GameObject? Trail;

    ParticleSystem? Particles => Trail.Exists() ? Trail.GetInChildren<ParticleSystem>(inactive: true) : null;

    /// <summary>Shows the trail of this element. <see cref="ElementType.None"/> removes the trail.</summary>
    public void Show(ElementType element)
    {
        Element = element;
        CreateTrail();
        Particles?.Play();
    }

    /// <summary>Replaces the trail if it is not that of the current element.</summary>
    void CreateTrail()
    {
        string name = TrailNamePrefix + Element;
        if (Trail.Exists())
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

    public void StopTrail() => Particles?.Stop();

    /// <summary>Removes the particles that are already in the air.</summary>
    public void Clear() => Particles?.Clear();
}
