namespace Vantorix.Engine;

/// <summary>Whoever turns drawings into textures and quads into a picture. Without one nothing is drawn.</summary>
public interface IGraphicsBackend
{
    /// <summary>At scale 1 it waits for the picture; other sizes may come later, and are none until then.</summary>
    Region Load(Sprite sprite, float scale);

    /// <summary>Will be drawn soon.</summary>
    void Expect(Sprite sprite);
}

/// <summary>What is to be seen in this frame.</summary>
public static class Graphics
{
    static readonly List<IDrawn?> Drawn = [];
    static int left;

    public static IGraphicsBackend? Backend { get; set; }

    public static DrawList List { get; } = new();

    /// <summary>The file in which the window is to keep what it shows next.</summary>
    public static string? PictureWanted { get; set; }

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

    /// <summary>The scale is that at which the picture will be seen, against its own size.</summary>
    public static Region RegionOf(Sprite sprite, float scale = 1)
    {
        int level = Regions.LevelFor(scale);
        Region region = Find(sprite, level);
        return region.IsReady || level == Regions.Own ? region : Find(sprite, Regions.Own);
    }

    static Region Find(Sprite sprite, int level)
    {
        ref Region region = ref sprite.Regions[level];
        if (!region.IsReady && Backend != null)
            region = Backend.Load(sprite, 2f / (1 << level));
        return region;
    }

    /// <summary>Fills the list anew. Runs at the end of each update, and again when a picture is wanted in between.</summary>
    public static void Collect()
    {
        if (left > Drawn.Count / 4)
            CloseGaps();
        Camera.Look();
        if (Backend == null)
        {
            for (int i = 0; i < Drawn.Count; i++)
                Drawn[i]?.Look();
            return;
        }
        // Once more when the textures were emptied half-way.
        for (int tries = 0; tries < 2; tries++)
        {
            int before = Sprite.Forgotten;
            List.Clear();
            for (int i = 0; i < Drawn.Count; i++)
                Drawn[i]?.Draw(List);
            if (before == Sprite.Forgotten)
                return;
        }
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

    /// <summary>Instead of drawing where nobody looks: tells its object all the same when it comes into view.</summary>
    void Look() { }
}
