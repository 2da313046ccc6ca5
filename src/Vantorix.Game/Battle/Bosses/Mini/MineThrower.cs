namespace Vantorix.Game;

/// <summary>Spreads mines over the whole field, but not close to the ship.</summary>
public class MineThrower : Component
{
    public int MineCount = 4;
    public string MineTemplate = "Bosses/Common/Mine";
    public readonly List<GameObject> Mines = [];

    RandomPlacer? placer;

    public void ThrowMines()
    {
        placer ??= new RandomPlacer();
        Mines.Clear();
        for (int i = 0; i < MineCount; i++)
            Mines.Add(Pools.Spawn(MineTemplate, Transform.Position));
        placer.Objects = [.. Mines.Select(static mine => mine.Transform)];
        placer.Place();
    }
}
