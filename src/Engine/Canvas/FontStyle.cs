/*
 * The four combinations of bold and italic, stored in one byte.
 */
namespace Drovnik.Engine;

public enum FontStyle : byte { Normal, Bold, Italic, BoldItalic }
