/*
 * Keeps one particle trail that matches elemType, and plays or stops it. InitTrail creates the
 * object from a template; ActivateTrail plays it and, if duration is positive, schedules
 * StopTrail. After a change of elemType, InitTrail must be called to swap a living trail, because
 * ActivateTrail calls it only when there is none.
 */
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

/// <summary>The elemental trail of an enemy.</summary>
public partial class MGElementalTrail : Component
{
    const string TRAIL_NAME_PREFIX = "ElemTrail_";

    public ElementType elemType;
    public GameObject? psElemTrail;
    public bool activateOnEnabled;

    /// <summary>Seconds that the trail stays on; 0 means until it is stopped.</summary>
    public float duration;

    protected override void Wake() => InitTrail();

    protected override void OnEnable()
    {
        if (activateOnEnabled)
            ActivateTrail(true, -1);
    }

    public void InitTrail()
    {
        string name = TRAIL_NAME_PREFIX + elemType;
        if (psElemTrail.IsAlive())
        {
            if (psElemTrail.Name == name)
                return;
            psElemTrail.Destroy();
            psElemTrail = null;
        }
        // By now a trail of another element is gone, so None or a missing template leaves the
        // enemy without one.
        if (elemType == ElementType.None || !Templates.Exists("MG/" + name))
            return;
        psElemTrail = Templates.Create("MG/" + name, parent: Transform);
        psElemTrail.Name = name;
    }

    /// <summary>Switches the trail on or off. A negative duration keeps the previous one.</summary>
    public void ActivateTrail(bool isOn, float duration)
    {
        if (!psElemTrail.IsAlive())
            InitTrail();
        if (duration >= 0)
            this.duration = duration;
        // Drops the stop still pending from an earlier call. Otherwise, a 3 s trail restarted
        // after 2 s would stop 1 s later.
        CancelInvoke(nameof(StopTrail));
        if (!isOn)
        {
            StopTrail();
            return;
        }
        Particles?.Play();
        if (this.duration > 0)
            Invoke(nameof(StopTrail), this.duration);
    }

    /// <summary>
    /// Null without a living trail, so playing, stopping and clearing then do nothing.
    /// </summary>
    ParticleSystem? Particles =>
        psElemTrail.IsAlive() ? psElemTrail.GetInChildren<ParticleSystem>(inactive: true) : null;

    public void StopTrail() => Particles?.Stop();

    public void Clear() => Particles?.Clear();
}
