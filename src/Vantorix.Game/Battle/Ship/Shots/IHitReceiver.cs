namespace Vantorix.Game;

/// <summary>Anything that a projectile can hand itself to without their shapes meeting through the contacts.</summary>
public interface IHitReceiver
{
    void OnGetHit(GameObject touched);
}

public partial class Enemy : IHitReceiver;
