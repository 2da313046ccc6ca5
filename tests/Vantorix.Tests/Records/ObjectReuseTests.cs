using System.Runtime.InteropServices;

namespace Vantorix.Tests;

/// <summary>
/// A battle must go the same way whether the pools reuse their objects or create a new one for each use. Otherwise, an
/// object has kept something from its last use, or something else still refers to that.
/// </summary>
[Trait("Category", "Slow")]
public sealed class ObjectReuseTests : GameTest, IDisposable
{
    const int PlayerLevel = 60;
    const int Parts = 9;

    /// <summary>Gives each sprite another place in the textures, so that the quads show which one is drawn.</summary>
    sealed class SpriteNumbers : ISpriteLoader
    {
        public TextureRegion Load(Sprite sprite, float scale) =>
            new(1, new System.Numerics.Vector4(string.GetHashCode(sprite.Name)));

        public void Preload(Sprite sprite) { }
    }

    public ObjectReuseTests()
    {
        Sprite.ClearRegions();
        Graphics.SpriteLoader = new SpriteNumbers();
        Time.LaunchClock = static () => Time.UnscaledNow;
    }

    public void Dispose() => Sprite.ClearRegions();

    public static TheoryData<string> Names => [.. BotBattle.All.Select(static battle => battle.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public void Reused_objects_are_like_new(string name)
    {
        BotBattle battle = BotBattle.All.First(battle => battle.Name == name);
        if (FindDifferentFrame(battle) is { } frame)
            Assert.Fail(DescribeDifference(battle, frame));
    }

    /// <summary>Returns the first frame that is different if objects are reused, or null if there is none.</summary>
    static int? FindDifferentFrame(BotBattle battle)
    {
        List<int> reused = Fly(battle, isReuseEnabled: true).Frames;
        List<int> created = Fly(battle, isReuseEnabled: false).Frames;
        int sameCount = reused.Zip(created).TakeWhile(static pair => pair.First == pair.Second).Count();
        return sameCount < Math.Max(reused.Count, created.Count) ? sameCount : null;
    }

    static string DescribeDifference(BotBattle battle, int frame)
    {
        const int MaxShown = 10;
        List<string> reused = Fly(battle, isReuseEnabled: true, described: frame).Objects;
        List<string> created = Fly(battle, isReuseEnabled: false, described: frame).Objects;
        return $"""
            {frame * Time.FrameSeconds:0.0} s after the start, the battle is different if objects are reused:
            {string.Join('\n', reused.Except(created).Take(MaxShown))}
            With new objects, it is like this instead:
            {string.Join('\n', created.Except(reused).Take(MaxShown))}
            """;
    }

    /// <summary>Returns a checksum of each frame, and describes all objects in one of them.</summary>
    static (List<int> Frames, List<string> Objects) Fly(BotBattle battle, bool isReuseEnabled, int described = -1)
    {
        Pools.IsReuseEnabled = isReuseEnabled;
        List<int> frames = [];
        List<string> objects = [];
        Record.BeginGame(PlayerLevel);
        new GameObject("Watcher").Add<Watcher>().FrameDrawn = () =>
        {
            if (frames.Count == described)
                objects.AddRange(
                    GameObject.FindAll<Renderer>().Where(static shown => shown.IsVisible).Select(Describe)
                );
            frames.Add(ComputeChecksum());
        };
        battle.Start();
        BotRun run = BotBattle.StartBot();
        for (int part = 0; part < Parts && run.Result == null; part++)
            battle.FlyPart(part);
        return (frames, objects);
    }

    sealed class Watcher : Component
    {
        public Action FrameDrawn = null!;

        protected override void Wake() => GameObject.KeepAcrossScenes();

        protected override void EndOfFrame() => FrameDrawn();
    }

    /// <summary>Adds up checksums of everything that is drawn, whatever the order.</summary>
    static int ComputeChecksum()
    {
        const uint NegativeZero = 0x80000000;
        int sum = HashCode.Combine(Battlefield.TotalKills, Battlefield.TotalDamage);
        ReadOnlySpan<uint> words = MemoryMarshal.Cast<Quad, uint>(Graphics.DrawList.Quads);
        int wordsPerQuad = words.Length / Math.Max(1, Graphics.DrawList.Count);
        for (int start = 0; start < words.Length; start += wordsPerQuad)
        {
            HashCode quad = new();
            foreach (uint word in words.Slice(start, wordsPerQuad))
                quad.Add(word == NegativeZero ? 0 : word);
            sum += quad.ToHashCode();
        }
        return sum;
    }

    static string Describe(Renderer shown) =>
        $"{shown.Transform.GetPath()} {(shown as SpriteRenderer)?.Sprite?.Name} at {shown.Transform.Position}, rotation {shown.Transform.Rotation}, scale {shown.Transform.WorldScale}, {shown.Color}";
}
