namespace Drovnik;

/// <summary>What a tap on a card of the deck does. Cards are filled again all the time, so the lambda is a static one: it costs no memory.</summary>
/// <param name="Do">Gets <paramref name="What"/>: a kind, or a place in a queue.</param>
public readonly record struct CardPress(Action<RTSUIManager, int>? Do, int What = 0);
