namespace Vantorix.Game;

/// <summary>Receives hits from bullets that look for their targets themselves, without collider contacts.</summary>
public interface IHitReceiver
{
    void OnHitBy(GameObject bullet);
}
