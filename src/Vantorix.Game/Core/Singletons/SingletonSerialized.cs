namespace Vantorix.Game;

/// <summary>A manager whose template may also fill dictionaries and nested records. Templates can do that for every component here.</summary>
public abstract class SingletonSerialized<T> : Singleton<T> where T : Component, new();
