namespace Vantorix.Game;

/// <summary>Spreads mines over the whole field, but not close to the ship.</summary>
public class MGMineThrower : Component
{
    public int mineCount = 4;
    public string mineTemplate = "Bosses/Common/Mine";
    public readonly List<GameObject> mines = [];

    MGRandomPlacer? placer;

    public void ThrowMines()
    {
        placer ??= new MGRandomPlacer();
        mines.Clear();
        for (int i = 0; i < mineCount; i++)
            mines.Add(Pools.Spawn(mineTemplate, Transform.Position));
        placer.objects = [.. mines.Select(static mine => mine.Transform)];
        placer.Place();
    }
}
