namespace Vantorix.Game;

/// <summary>Sits on a wave's object and fills the wave when the sequencer starts it.</summary>
public abstract class BaseSpawner : Component
{
    public virtual void StartSpawn() { }
}
