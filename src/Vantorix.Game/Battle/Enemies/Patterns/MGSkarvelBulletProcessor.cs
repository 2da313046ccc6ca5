namespace Vantorix.Game;

/// <summary>Adjusts more of a bullet than its damage. One serves many shots, and it may run more than once for a bullet.</summary>
public class MGSkarvelBulletProcessor
{
    public virtual void Process(GameObject bullet, SkarvelBaseShot shot) { }
}
