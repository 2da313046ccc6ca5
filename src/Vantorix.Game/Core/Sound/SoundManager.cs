namespace Vantorix.Game;

/// <summary>
/// Plays all interface sounds, effects and music by the name of the clip. It also holds the player's switches: one for
/// music, and one for all other sounds.
/// </summary>
public partial class SoundManager : PersistentSingleton<SoundManager>
{
    const string EffectsGroup = "SFX";
    const string MusicGroup = "BGM";
    const string InterfaceGroup = "UI";
    internal const string SoundSwitchKey = "Sound";
    internal const string MusicSwitchKey = "Music";
    const float SilenceDecibels = -80;
    const float MinClickGapSeconds = 0.02f;
    const int MaxPlaysPerFrame = 3;

    /// <summary>An interface sound that has played for fewer frames is not cut off by the next one.</summary>
    const int MinInterfaceSoundFrames = 6;

    /// <summary>Volume of the music while it is on, in decibels.</summary>
    public static float MusicDecibels = -2;

    readonly Dictionary<string, double> lastPlayTimes = [];
    readonly Dictionary<string, int> playsThisFrame = [];
    AudioSource interfaceSource = null!;
    int interfaceSoundStartFrame = -MinInterfaceSoundFrames;
    float effectVolume = 1;

    public bool IsPlayingMenuMusic { get; private set; }

    /// <summary>Whether sounds are played now. <see cref="IsSoundEnabled"/> reads the player's stored choice.</summary>
    public bool IsSoundOn => SoundSwitches.IsSoundOn;

    /// <summary>The volume of everything except music, from 0 to 1.</summary>
    public float EffectVolume
    {
        get => effectVolume;
        set
        {
            effectVolume = Math.Clamp(value, 0, 1);
            ApplyEffectVolume();
        }
    }

    protected override void Wake()
    {
        interfaceSource = GameObject.Add<AudioSource>();
        interfaceSource.Group = InterfaceGroup;
        SetSoundEnabled(IsSoundEnabled(), save: false);
        ApplyMusicVolume(IsMusicEnabled());
    }

    protected override void LateUpdate()
    {
        playsThisFrame.Clear();
        StopUnusedLoops();
    }

    /// <summary>Whether the player has left sounds on.</summary>
    public bool IsSoundEnabled() => SaveData.GetInt(SoundSwitchKey, 1) != 0;

    /// <summary>Whether the player has left music on.</summary>
    public bool IsMusicEnabled() => SaveData.GetInt(MusicSwitchKey, 1) != 0;

    public void SetSoundEnabled(bool value, bool save = true)
    {
        if (save)
            SaveData.SetInt(SoundSwitchKey, value ? 1 : 0);
        SoundSwitches.IsSoundOn = value;
        ApplyEffectVolume();
    }

    void ApplyEffectVolume()
    {
        float volume = IsSoundOn ? effectVolume : 0;
        // Full volume is 0 decibels.
        float decibels = SilenceDecibels - volume * SilenceDecibels;
        Audio.SetGroupVolume(EffectsGroup, decibels);
        Audio.SetGroupVolume(InterfaceGroup, decibels);
    }

    public void SetMusicEnabled(bool value)
    {
        SaveData.SetInt(MusicSwitchKey, value ? 1 : 0, canWait: false);
        ApplyMusicVolume(value);
    }

    static void ApplyMusicVolume(bool isOn)
    {
        SoundSwitches.IsMusicOn = isOn;
        Audio.SetGroupVolume(MusicGroup, isOn ? MusicDecibels : SilenceDecibels);
    }

    /// <summary>Plays the sound of a click on a button.</summary>
    public static void PlayClick() => Instance.PlayInterfaceSound(Sounds.Click);

    /// <summary>
    /// Plays an interface sound. Clicks and one-shots overlap others. Any other sound replaces the previous one, unless
    /// that has only just begun: when the player claims a gift, for example, two sounds start at the same moment.
    /// </summary>
    /// <param name="minGap">The seconds that must pass before the same sound plays again.</param>
    public void PlayInterfaceSound(
        string clipName,
        bool isLoop = false,
        bool isOneShot = false,
        float minGap = 0,
        float pitch = 1
    )
    {
        bool isClick = clipName == Sounds.Click;
        if (!TryBeginPlay(clipName, isClick ? MinClickGapSeconds : minGap) || !Audio.HasClip(clipName))
            return;
        if (isClick || isOneShot)
        {
            interfaceSource.PlayOneShot(clipName, pitch: pitch);
            return;
        }
        if (!interfaceSource.Loop && Time.Frame - interfaceSoundStartFrame < MinInterfaceSoundFrames)
            interfaceSource.LetFinish();
        interfaceSoundStartFrame = Time.Frame;
        interfaceSource.Clip = clipName;
        interfaceSource.Loop = isLoop;
        interfaceSource.Play();
    }

    /// <summary>Whether a result or the offer to revive covers the battle, which then continues in silence.</summary>
    static bool IsBattleCovered =>
        IsMatchResultShown
        || BattleScreen.Instance.Shows(static screen => screen.RevivePanel)
        || BattleScreen.Instance.Shows(static screen => screen.DefeatPanel)
        || BattleScreen.Instance.Shows(static screen => screen.VictoryPanel);

    static bool IsMatchResultShown =>
        BattleManager.IsMatchOver
        && (MatchFlow.Current != null || GameObject.FindFirst<SurvivalResultScreen>() is { Panel.IsActiveSelf: true });

    /// <summary>
    /// Plays an effect, but each clip at most three times in a frame, so that mass hits do not become too loud. Objects
    /// that are destroyed with their scene are silent.
    /// </summary>
    /// <param name="minGap">The seconds that must pass before the same clip plays again.</param>
    /// <param name="side">The stereo position, see <see cref="GetSide"/>.</param>
    public void PlayEffect(string? clipName, float volume = 1, float minGap = 0, float pitch = 1, float side = 0)
    {
        if (
            !IsSoundOn
            || Scenes.IsUnloading
            || IsBattleCovered
            || string.IsNullOrEmpty(clipName)
            || !TryBeginPlay(clipName, minGap)
        )
            return;
        int playCount = playsThisFrame.GetValueOrDefault(clipName);
        if (playCount >= MaxPlaysPerFrame)
            return;
        playsThisFrame[clipName] = playCount + 1;
        Audio.Play(clipName, volume, pitch, 0, EffectsGroup, side);
    }

    /// <summary>
    /// Returns the stereo position of an event: at an edge of the field, it is heard slightly from that side.
    /// </summary>
    public static float GetSide(Vector2 position)
    {
        const float Edge = 3.6f;
        const float MaxPan = 0.5f;
        return Math.Clamp(position.X / Edge, -1, 1) * MaxPan;
    }

    /// <summary>Plays one of the clips, chosen at random. The parameters mean the same as for a single clip.</summary>
    public void PlayEffect(string[]? clips, float volume = 1, float minGap = 0, float pitch = 1, float side = 0)
    {
        if (!GameUtilities.IsNullOrEmpty(clips))
            PlayEffect(clips!.GetRandomElement(), volume, minGap, pitch, side);
    }

    public void PlayEffect(SoundEffect? effect)
    {
        if (effect != null)
            PlayEffect(
                effect.ClipNames,
                effect.Volume,
                effect.MinSecondsBetweenPlays,
                effect.PitchRange.GetRandomWithin()
            );
    }

    /// <summary>
    /// Remembers that the clip plays now. Returns false if it has already played within the last seconds. Uses real
    /// time, so that buttons also click in a paused game.
    /// </summary>
    bool TryBeginPlay(string clipName, float minGap)
    {
        if (minGap <= 0)
            return true;
        double now = Time.UnscaledNow;
        if (lastPlayTimes.GetValueOrDefault(clipName) > now - minGap)
            return false;
        lastPlayTimes[clipName] = now;
        return true;
    }

    /// <summary>Plays music. An unknown name leaves the current music playing.</summary>
    public void PlayMusic(string clipName, bool isLoop)
    {
        if (clipName is not (Sounds.FirstMenuMusic or Sounds.SecondMenuMusic))
            IsPlayingMenuMusic = false;
        Audio.PlayMusic(clipName, isLoop);
    }

    public void PlayMenuMusic()
    {
        if (IsPlayingMenuMusic)
            return;
        PlayMusic(Sounds.FirstMenuMusic, isLoop: true);
        IsPlayingMenuMusic = true;
    }

    public void StopMusic()
    {
        IsPlayingMenuMusic = false;
        Audio.StopMusic();
    }

    public void StopInterfaceSound()
    {
        interfaceSource.Stop();
        interfaceSource.Loop = false;
    }

    /// <summary>Stops the current burst. Single effects are short and play to their end.</summary>
    public void StopBurst() => burst = null;

    public void StopAll()
    {
        StopMusic();
        StopBurst();
        StopInterfaceSound();
    }
}
