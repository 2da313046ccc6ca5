namespace Vantorix.Game;

/// <summary>Throws mines all over the field, away from the ship.</summary>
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
