namespace Vantorix.Game;

/// <summary>What space is like while a wave is fought.</summary>
public enum WaveSky { Plain, Dark, Fast, Still }
