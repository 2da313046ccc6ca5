namespace Vantorix.Engine;

/// <summary>
/// All clips by name, from the texts in data/Sounds and data/Music. Once there is a sound device, their samples are
/// rendered in the background, requested ones first.
/// </summary>
public static class SoundLibrary
{
    /// <summary>A clip, and the description from which its samples are rendered.</summary>
    sealed record Entry(SoundClip Clip, ISoundRecipe Recipe)
    {
        /// <summary>Whether the game has asked for this sound, which is then rendered before the others.</summary>
        public bool IsRequested;
    }

    const int MaxThreads = 3;

    static readonly Dictionary<string, ISoundRecipe> Recipes = [];
    static readonly Dictionary<string, Entry> Entries = [];
    static readonly List<string> CollectedErrors = [];
    static readonly Lock LoadLock = new();
    static volatile bool isLoaded;

    /// <summary>The sounds that still need samples. Its lock also protects the entries and the thread count.</summary>
    static readonly List<Entry> RenderQueue = [];

    /// <summary>Number of threads that are rendering sounds.</summary>
    static int threadCount;

    /// <summary>Whether samples have been needed yet, which is only the case once there is a sound device.</summary>
    static bool hasStartedRendering;

    /// <summary>One line for each mistake in the texts.</summary>
    public static IReadOnlyList<string> Errors
    {
        get
        {
            Load();
            return CollectedErrors;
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
    public static List<string> FindErrors(string file, string content)
    {
        List<string> errors = [];
        SoundFileReader.Read(file, content, [], errors);
        return errors;
    }

    /// <summary>Renders a sound from a text at once, without adding it to the library.</summary>
    public static StereoBuffer Render(string content, string name)
    {
        Dictionary<string, ISoundRecipe> recipes = [];
        SoundFileReader.Read("text", content, recipes, []);
        return recipes[name].Render();
    }

    public static bool Has(string name)
    {
        Load();
        return Entries.ContainsKey(name);
    }

    /// <summary>
    /// Returns a clip, or null if there is none. The game is about to play it, so its samples are then rendered first.
    /// </summary>
    public static SoundClip? Find(string name)
    {
        Load();
        if (!Entries.TryGetValue(name, out Entry? entry))
            return null;
        if (hasStartedRendering && !entry.IsRequested)
            RenderFirst(entry);
        return entry.Clip;
    }

    /// <summary>Lets a sound be rendered before the others.</summary>
    static void RenderFirst(Entry entry)
    {
        lock (RenderQueue)
        {
            entry.IsRequested = true;
            // Effects are in the queue from the start, but music only when it is needed.
            if (entry.Recipe.IsMusic)
            {
                FreeUnusedMusic();
                RenderQueue.Add(entry);
            }
        }
        StartThreads();
    }

    /// <summary>
    /// Frees the memory of music that is not playing, because pieces are long. They are loaded again when requested.
    /// </summary>
    static void FreeUnusedMusic()
    {
        foreach (Entry entry in Entries.Values)
        {
            if (!entry.Recipe.IsMusic || !entry.Clip.IsReady || Audio.IsInUse(entry.Clip))
                continue;
            entry.Clip.Samples = null;
            entry.IsRequested = false;
        }
    }

    static void Load()
    {
        if (isLoaded)
            return;
        lock (LoadLock)
        {
            if (!isLoaded)
                ReadAll();
            isLoaded = true;
        }
    }

    /// <summary>Reads all texts, and creates a clip for each sound. Its samples follow later.</summary>
    static void ReadAll()
    {
        foreach (string path in Assets.ListFiles("Sounds", ".txt").Concat(Assets.ListFiles("Music", ".txt")))
            SoundFileReader.Read($"data/{path}.txt", Assets.ReadText(path)!, Recipes, CollectedErrors);
        foreach ((string name, ISoundRecipe recipe) in Recipes)
        {
            if (recipe is SoundVariationRecipe { HasSource: false } variation)
            {
                CollectedErrors.Add(
                    $"The sound \"{name}\" is a variation of \"{variation.SourceName}\", which does not exist"
                );
                continue;
            }
            SoundClip clip = new(name, recipe.Seconds) { MixSettings = recipe.MixSettings };
            Entries[name] = new Entry(clip, recipe);
        }
        foreach (string problem in CollectedErrors)
            Log.Warning(problem);
    }

    /// <summary>Starts to render samples in the background: all effects at once, music when it is requested.</summary>
    internal static void StartRendering()
    {
        if (hasStartedRendering)
            return;
        hasStartedRendering = true;
        // Music that is already playing was requested while there was no device.
        if (Audio.MusicName.Length > 0)
            Find(Audio.MusicName);
        Task.Run(static () =>
        {
            Load();
            lock (RenderQueue)
                RenderQueue.AddRange(Entries.Values.Where(static e => !e.Recipe.IsMusic));
            StartThreads();
            SoundCache.DeleteUnused(Entries.Values.Select(static e => e.Recipe));
        });
    }

    static void StartThreads()
    {
        lock (RenderQueue)
        {
            int newThreads = Math.Min(MaxThreads - threadCount, RenderQueue.Count);
            for (int i = 0; i < newThreads; i++)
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

    /// <summary>
    /// Renders sounds until none is left in the queue, or loads them if an earlier start has rendered them.
    /// </summary>
    static void RenderEntries()
    {
        while (TakeNextEntry() is { } entry)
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

    /// <summary>Returns null when the queue is empty. The thread that called this then ends.</summary>
    static Entry? TakeNextEntry()
    {
        lock (RenderQueue)
        {
            if (RenderQueue.Count == 0)
            {
                threadCount--;
                return null;
            }
            int index = Math.Max(0, RenderQueue.FindIndex(static e => e.IsRequested));
            Entry next = RenderQueue[index];
            RenderQueue.RemoveAt(index);
            return next;
        }
    }
}
