namespace Vantorix.Game;

/// <summary>Receives hits from bullets that check for them without collider contacts.</summary>
public interface IHitReceiver
{
    void OnHitBy(GameObject bullet);
}

public partial class Enemy : IHitReceiver;
