namespace Vantorix.Engine;

/// <summary>Whoever turns drawings into textures and quads into a picture. Without one nothing is collected.</summary>
public interface IGraphicsBackend
{
    Region Load(Sprite sprite);
}

/// <summary>What is to be seen in this frame.</summary>
public static class Graphics
{
    static readonly List<IDrawn?> Drawn = [];
    static int left;

    public static IGraphicsBackend? Backend { get; set; }

    public static DrawList List { get; } = new();

    static Graphics()
    {
        World.OnPhase(Phase.Collect, Collect);
        World.OnReset(Drawn.Clear);
    }

    /// <summary>Renderers do so by themselves; others call this to be drawn.</summary>
    public static void Add(IDrawn thing)
    {
        thing.Place = Drawn.Count;
        Drawn.Add(thing);
    }

    public static void Remove(IDrawn thing)
    {
        if (thing.Place >= Drawn.Count || Drawn[thing.Place] != thing)
            return;
        Drawn[thing.Place] = null;
        left++;
    }

    public static Region RegionOf(Sprite sprite)
    {
        if (!sprite.Region.IsReady && Backend != null)
            sprite.Region = Backend.Load(sprite);
        return sprite.Region;
    }

    /// <summary>Fills the list anew. Runs at the end of each update, and again when a picture is wanted in between.</summary>
    public static void Collect()
    {
        if (Backend == null)
            return;
        if (left > Drawn.Count / 4)
            CloseGaps();
        Camera.Look();
        List.Clear();
        for (int i = 0; i < Drawn.Count; i++)
            Drawn[i]?.Draw(List);
    }

    static void CloseGaps()
    {
        Drawn.RemoveAll(static thing => thing == null);
        for (int i = 0; i < Drawn.Count; i++)
            Drawn[i]!.Place = i;
        left = 0;
    }
}

/// <summary>Adds its quads to each frame while it is enabled.</summary>
public interface IDrawn
{
    /// <summary>Kept by the list of what is drawn.</summary>
    int Place { get; set; }

    void Draw(DrawList list);
}
