namespace Vantorix.Engine;

/// <summary>
/// All clips by name, from the texts in data/Sounds and data/Music. Once there is a sound device, their samples are
/// rendered in the background, requested ones first.
/// </summary>
public static class SoundLibrary
{
    sealed record Entry(SoundClip Clip, IRecipe Recipe)
    {
        public bool IsRequested;
    }

    const int MaxThreads = 3;

    static readonly Dictionary<string, IRecipe> Recipes = [];
    static readonly Dictionary<string, Entry> Entries = [];
    static readonly List<Entry> Waiting = [];
    static readonly List<string> Problems = [];
    static readonly Lock Loading = new();
    static volatile bool loaded;
    static bool isRendering;
    static int threadCount;

    /// <summary>One line for each mistake in the texts.</summary>
    public static IReadOnlyList<string> Errors
    {
        get
        {
            Load();
            return Problems;
        }
    }

    public static IReadOnlyCollection<string> Names
    {
        get
        {
            Load();
            return Entries.Keys;
        }
    }

    /// <summary>Returns the mistakes in one text.</summary>
    public static List<string> Check(string file, string content)
    {
        List<string> errors = [];
        SoundFile.Read(file, content, [], errors);
        return errors;
    }

    public static bool Has(string name)
    {
        Load();
        return Entries.ContainsKey(name);
    }

    public static SoundClip? Find(string name)
    {
        Load();
        if (!Entries.TryGetValue(name, out Entry? entry))
            return null;
        if (isRendering && !entry.IsRequested)
            Request(entry);
        return entry.Clip;
    }

    static void Request(Entry entry)
    {
        lock (Waiting)
        {
            entry.IsRequested = true;
            if (entry.Recipe.IsMusic)
            {
                ReleaseMusic();
                Waiting.Add(entry);
            }
        }
        StartThreads();
    }

    /// <summary>
    /// Frees the memory of music that is not playing, because pieces are long. They are loaded again when requested.
    /// </summary>
    static void ReleaseMusic()
    {
        foreach (Entry entry in Entries.Values)
        {
            if (!entry.Recipe.IsMusic || !entry.Clip.IsReady || Audio.IsUsed(entry.Clip))
                continue;
            entry.Clip.Samples = null;
            entry.IsRequested = false;
        }
    }

    static void Load()
    {
        if (loaded)
            return;
        lock (Loading)
        {
            if (!loaded)
                ReadAll();
            loaded = true;
        }
    }

    static void ReadAll()
    {
        foreach (string path in Assets.List("Sounds", ".txt").Concat(Assets.List("Music", ".txt")))
            SoundFile.Read($"data/{path}.txt", Assets.Text(path)!, Recipes, Problems);
        foreach ((string name, IRecipe recipe) in Recipes)
        {
            if (recipe is Variation { HasSource: false } variation)
            {
                Problems.Add(
                    $"The sound \"{name}\" is a variation of \"{variation.SourceName}\", which does not exist"
                );
                continue;
            }
            SoundClip clip = new(name, recipe.Seconds) { MixSettings = recipe.MixSettings };
            Entries[name] = new Entry(clip, recipe);
        }
        foreach (string problem in Problems)
            Log.Warning(problem);
    }

    /// <summary>Starts to render samples in the background: all effects at once, music when it is requested.</summary>
    internal static void StartRendering()
    {
        if (isRendering)
            return;
        isRendering = true;
        // Music that is already playing was requested while there was no device.
        if (Audio.Music.Length > 0)
            Find(Audio.Music);
        Task.Run(static () =>
        {
            Load();
            lock (Waiting)
                Waiting.AddRange(Entries.Values.Where(static e => !e.Recipe.IsMusic));
            StartThreads();
            SoundCache.DeleteUnused(Entries.Values.Select(static e => e.Recipe));
        });
    }

    static void StartThreads()
    {
        lock (Waiting)
        {
            for (int newThreads = Math.Min(MaxThreads - threadCount, Waiting.Count); newThreads > 0; newThreads--)
            {
                threadCount++;
                new Thread(RenderEntries)
                {
                    IsBackground = true,
                    Priority = ThreadPriority.BelowNormal,
                    Name = "Sounds",
                }.Start();
            }
        }
    }

    static void RenderEntries()
    {
        while (Next() is { } entry)
        {
            try
            {
                short[]? samples = SoundCache.Load(entry.Recipe);
                if (samples == null)
                {
                    samples = entry.Recipe.Render().ToSamples();
                    SoundCache.Save(entry.Recipe, samples);
                }
                entry.Clip.Samples = samples;
            }
            catch (Exception error)
            {
                Log.Error($"Cannot generate the sound \"{entry.Clip.Name}\": {error}");
            }
        }
    }

    static Entry? Next()
    {
        lock (Waiting)
        {
            if (Waiting.Count == 0)
            {
                threadCount--;
                return null;
            }
            int index = Math.Max(0, Waiting.FindIndex(static e => e.IsRequested));
            Entry next = Waiting[index];
            Waiting.RemoveAt(index);
            return next;
        }
    }
}
