global using System.Numerics;
global using Fernhollow.Engine.Device;
global using Fernhollow.Engine.Scenes;
